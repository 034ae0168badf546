#pragma once
#include <array>

#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "net/commands/Home.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"
#include "ui/home/ScreenCover.h"

class CardLLayout;
class CardLLayoutForm;
class CardLLayoutRes;
class GameUiSpine;

// Introduces new characters: the foremost one by one with what they can do, then all together as cards.
class MenuGreetStack : public MenuStackBase {
public:
    using List = std::vector<NetHomeGetHomeList::sAnnounceCharacterIdList>;
    explicit MenuGreetStack(List list) : m_CharacterList(std::move(list)) {}
    void MenuInsert() override;

private:
    const List m_CharacterList;
};

class GreetLayoutRes : public HomeResBase {
public:
    ENUM(eObiLayout, TL_OBI, BR_OBI);
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    bool AreAllForemost() const;

    MenuGreetStack::List m_CharacterList;
    Ptr<GameUiObject> m_Layout00Layout, m_Layout01Layout, m_Layout02Layout, m_BGLayout,
        m_Touch02Layout;  // title, sheet, picture
    std::array<Ptr<GameUiObject>, 2> m_ObiLayout;
    std::vector<Ptr<GameUiObject>> m_CardLayout, m_CardSLayout;  // places for large and for small cards
    Ptr<CardLLayout> m_OneCardL;                                 // beside the sheet
};

class GreetLayoutForm : public HomeForm<GreetLayoutRes> {
public:
    static constexpr int32_t MAX_AWAKE_NUM = 4, CARD_DISP_FRAME_L = 15, CARD_DISP_FRAME_S = 1;
    ENUM(eStep, NONE = -1, CARD_LOAD, TITLE_IN, TITLE_OUT, READY_SPINE, CARD_CUTIN, REPEAT_CHECK, STATUS_OUT, ALL_DISP,
         TOUCH_FINISH, FINISH, END);
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    bool Stands() override;

    std::vector<Ptr<CardLLayoutForm>> m_CardL;

private:
    bool IsStepOver();
    void SetStep(eStep step);
    void NextCharacter();
    void LoadSpine();
    void SetUnitId(int32_t id);
    void ShowAll();
    void RevealCards();
    void Leave();

    eStep m_Step = eStep::NONE;
    size_t m_Index = 0, m_DispCardIndex = 0;
    Ptr<GameUiSpine> m_Spine;
    BackKey m_BackKey;
    bool m_NextFlag = false, m_PrevTouch = false, m_DispCardFlag_L = false, m_DispCardFlag_S = false;
    int32_t m_WaitCnt = 0, m_AnimFrame = 0;
};

class GreetLayoutMenu : public MenuHomeBase {
public:
    static constexpr const char* CARD_L_LAYOUT = "Layout/res_card/Resources/sub_res_card_l_layout_root";
    void ResInsert() override;
    void FormInsert() override;
    MenuGreetStack::List m_CharacterList;

private:
    ScreenCover m_Cover;
    Ptr<GreetLayoutRes> m_GreetLayoutRes;
    Ptr<CardLLayoutRes> m_CardLRes;
};
