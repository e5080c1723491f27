#pragma once

#include "engine/Controls.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

/// One of several things of which any number can be on.
class SandboxChoice : public Component {
public:
    /// Takes over what the playground does; also before it has been seen.
    virtual void Setup();
    void OnToggleSelect() { SetSelected(!isSelected); }
    void SetSelected(bool on);
    void RefreshVisuals();
    bool IsSelected() const { return isSelected; }
    void SetInteractable(bool on) { toggleSelectButton->SetEnabled(on); }

protected:
    void OnStarted() override { Setup(); }
    virtual bool IsInList() const = 0;
    virtual void PutIntoList(bool on) = 0;

private:
    void Show(bool selected);
    Ref<Button> toggleSelectButton;
    Ref<Object> toggleSelectCheckIconObject;
    std::vector<Ref<Picture>> selectedSprites;  // off, on
    EDITOR_FIELDS(SandboxChoice, Component, toggleSelectButton, toggleSelectCheckIconObject, selectedSprites)
    bool isSelected = false;
};

/// A thrower of boxes.
class ActiveBoxSpawnerSandboxSelection : public SandboxChoice {
protected:
    bool IsInList() const override;
    void PutIntoList(bool on) override;

private:
    int boxSpawnerIndex = 0;
    EDITOR_FIELDS(ActiveBoxSpawnerSandboxSelection, SandboxChoice, boxSpawnerIndex)
};

/// A kind of box. If there is none at all, the plain one is taken.
class ActiveSandboxBoxType : public SandboxChoice {
public:
    void Setup() override;
    void ToggleSelect() { OnToggleSelect(); }

protected:
    bool IsInList() const override;
    void PutIntoList(bool on) override;

private:
    BoxType boxType{};
    EDITOR_FIELDS(ActiveSandboxBoxType, SandboxChoice, boxType)
    OPERATIONS(ToggleSelect)
};

}  // namespace Zandrel
