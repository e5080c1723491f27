#pragma once

#include <string>
#include <vector>

#include "engine/Object.h"

namespace engine {

/// All that is authored: scenes, templates and assets, read from the content folder when they are first asked for.
/// A fault in a file is logged with its place, and something visible stands in for what is missing.
class Content {
public:
    /// Where the files are; the program's own folder has them unless told otherwise.
    static void SetFolder(std::string folder);
    static const std::string& Folder();
    /// The text of a file below the folder; empty if there is none.
    static std::string ReadFile(const std::string& path);
    /// Where the build has put what it makes of pictures and sounds.
    static const std::string& MadeFolder();
    /// What it says of all "pictures" or "sounds" there.
    static Value ReadMade(const std::string& kind);

    /// A template such as templates/boxes/gold, to be asked questions and copied by Instantiate.
    static Ref<Object> Template(const std::string& path);
    /// The same, but a new one that belongs to the caller; for packs.
    static Object* MakeTemplate(const std::string& path);
    /// What is to be seen in place of a template that is missing.
    static Ref<Object> StandIn();
    /// A data asset such as catalogue/tiers#common. One that doesn't name its class is of the expected one.
    static Ref<Asset> Find(const std::string& path, const Class* expected = nullptr);
    template <class T>
    static Ref<T> Find(const std::string& path) {
        return Find(path, &T::StaticClass()).template As<T>();
    }
    /// Every asset of a class in the files below a path.
    static std::vector<Ref<Asset>> FindAll(const Class& type, const std::string& below = "catalogue");

    /// The finished tree of a scene, not yet live.
    struct Scene {
        Object* top;
        std::vector<Ref<Object>> persistent;  ///< those that are to survive it
    };
    static Scene BuildScene(const std::string& name);

    /// Loads everything and returns one line for each fault: file, line, place, what is expected there.
    static std::vector<std::string> Check();
    /// Forgets all assets and templates, so that they are read anew. The program does it before it ends, too.
    static void Clear();
};

}  // namespace engine
