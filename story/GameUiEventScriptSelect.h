#pragma once
#include <array>

#include "engine/base/Base.h"

class GameEventScriptSelectInfo;
class GameUiEventScriptMain;
class GameUiObject;

// The answers among which the player of a story scene chooses.
class GameUiEventScriptSelect {
public:
    static constexpr int32_t OBJ_SEL_MAX = 6;  // one for one answer, two for two, three for three

    explicit GameUiEventScriptSelect(GameUiEventScriptMain& main) : m_Main(main) {}
    void Release();

    void SelBaseInitLayout(GameUiObject* base);
    void SelInitLayout(GameUiObject* button, int32_t slot);
    bool IsLayout() const;  // all of them have arrived
    void SelectWindowOn(const GameEventScriptSelectInfo& info);
    bool SelectLimitUpdate(GameEventScriptSelectInfo& info);  // once a frame; true when time is up
    void Force_Btn00_Off();
    void SelectText(int32_t answer);
    void SelectTextBtn(int32_t slot);        // one of the buttons
    PROPERTY(int32_t, SelectId, m_SelectId)  // the answer; -1 = none yet

private:
    GameUiEventScriptMain& m_Main;
    Ptr<GameUiObject> m_UiSelBaseObject;
    std::array<Ptr<GameUiObject>, OBJ_SEL_MAX> m_UiSelObject;
    int32_t m_SelectId = -1;
};
