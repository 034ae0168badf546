#pragma once
#include "framework/screen/MenuStackBase.h"
#include "scenes/SceneHomeTypes.h"
#include "ui/home/HomeBar.h"

// The stacks that belong to the home scene itself.

class MenuBootStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

// Leaves the home scene: with its making the next scene is chosen.
class EndHomeStack : public MenuStackBase {
public:
    EndHomeStack();  // to a battle
    explicit EndHomeStack(const std::function<void()>& TransitionFunc);

private:
    HeaderAndBarHidden m_BarsHidden;
};
class EndHomeMenu : public MenuBase {
public:
};

// Header and bar alone.
class MenuCommonStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class MenuNoteStack : public MenuStackBase {
public:
    void MenuInsert() override;
};
class MenuVoteStack : public MenuStackBase {
public:
    void MenuInsert() override;
};
class MenuSalonStack : public MenuStackBase {
public:
    void ComInsert() override;
    void MenuInsert() override;
};

// The character whose support is chosen, and the page on which the screen opens.
struct SupportSceneTransitionArguments : SceneHomeTypes::sSceneTransitionArgument {
    SupportSceneTransitionArguments(int64_t unitDbId, int32_t openTab) : _unitDbId(unitDbId), _openTab(openTab) {}
    int64_t UnitDbId() const { return _unitDbId; }
    int32_t OpenTab() const { return _openTab; }
    int64_t _unitDbId;
    int32_t _openTab;
};
class MenuSupportSelectionStack : public MenuStackBase {
public:
    void MenuInsert() override;
};
