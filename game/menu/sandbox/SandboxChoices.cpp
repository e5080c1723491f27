#include "game/menu/sandbox/SandboxChoices.h"

#include "game/collection/BoxTypes.h"
#include "game/round/sandbox/BoxSpawnManagerSandbox.h"

namespace Zandrel {

COMPONENT(SandboxChoice);
COMPONENT(ActiveBoxSpawnerSandboxSelection);
COMPONENT(ActiveSandboxBoxType);

namespace {

template <class T>
bool Has(const std::vector<T>& list, T item) {
    return std::find(list.begin(), list.end(), item) != list.end();
}
template <class T>
void Put(std::vector<T>& list, T item, bool on) {
    if (!on) std::erase(list, item);
    if (on && !Has(list, item)) list.push_back(item);
}

}  // namespace

void SandboxChoice::Setup() {
    RefreshVisuals();
    toggleSelectButton->onClick.Remove(this, &SandboxChoice::OnToggleSelect);
    toggleSelectButton->onClick.Add(this, &SandboxChoice::OnToggleSelect);
}

void SandboxChoice::RefreshVisuals() { Show(IsInList()); }

void SandboxChoice::SetSelected(bool on) {
    Show(on);
    PutIntoList(on);
}

void SandboxChoice::Show(bool selected) {
    isSelected = selected;
    toggleSelectCheckIconObject->SetActive(selected);
    object->Find<Image>()->picture = selectedSprites.at(selected ? 1 : 0);
}

bool ActiveBoxSpawnerSandboxSelection::IsInList() const {
    return Has(BoxSpawnManagerSandbox::Instance()->ActiveBoxSpawnerIndices, boxSpawnerIndex);
}
void ActiveBoxSpawnerSandboxSelection::PutIntoList(bool on) {
    Put(BoxSpawnManagerSandbox::Instance()->ActiveBoxSpawnerIndices, boxSpawnerIndex, on);
    BoxSpawnManagerSandbox::Instance()->OnActiveBoxSpawnersChanged();
}

void ActiveSandboxBoxType::Setup() {
    if (boxType == BoxType::Default && BoxSpawnManagerSandbox::Instance()->SelectedBoxTypes.empty()) PutIntoList(true);
    SandboxChoice::Setup();
}
bool ActiveSandboxBoxType::IsInList() const {
    return Has(BoxSpawnManagerSandbox::Instance()->SelectedBoxTypes, boxType);
}
void ActiveSandboxBoxType::PutIntoList(bool on) {
    Put(BoxSpawnManagerSandbox::Instance()->SelectedBoxTypes, boxType, on);
}

}  // namespace Zandrel
