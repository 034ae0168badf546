#pragma once
#include "framework/screen/MenuStackBase.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

class BoostDtlForm;
class BoostDtlRes;

class CharacterTopRes : public HomeResBase {
public:
    static constexpr size_t PANELS = 5;  // the first one is large
    void ContLoad() override;
    void Destroy() override;
    Ptr<GameUiObject> m_UiObject, m_UiBgObject;
    std::array<Ptr<GameUiObject>, PANELS> m_UiSubObject;
};

class CharacterTopForm : public HomeFormBase {
public:
    ENUM(eCharaTopButton, CARD_ADD = eUiBtnType::Btn05);
    ENUM(eAnime, ENTER, LEAVE);
    void SetActive(bool active) override;
    void SetRootLayout(ResBase* res) override { m_ResBase = As<CharacterTopRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void StartAnime(eAnime anime);
    bool IsLeaving() const;  // what moves out is still seen
    void UpDataCardText();
    GameUiObject* Panel(size_t index) const { return m_ResBase->m_UiSubObject[index]; }

    Ref<CharacterTopRes> m_ResBase;
    Ref<GameUiObject> m_ConnectObject;  // the badge of the large panel
    bool m_InitForm = false, m_AddCardReq = false, m_shopMoveReq = false;

private:
    void SetUpPanel(size_t index);
    void CallbackEventLayoutPanelAnimEnd(size_t index);
};

// From here the player goes to all that is done with characters, and buys room for more of them.
class MenuBaseCharacterTop : public MenuHomeBase {
public:
    ENUM(eStepMain, NONE = -1, INIT_START, TUTORIAL, CONT_WAIT, ADD_CARD, ADD_CARD_WAIT, ADD_CARD_RESULT, ADD_CARD_LOOP,
         ADD_CARD_ERROR, SHOP_MOVE, NUM);
    static constexpr int32_t ADDED_CARDS = 5;
    MenuBaseCharacterTop();
    void ResInsert() override;
    void FormInsert() override;
    bool MayLeave() override;
    bool Stands() override { return m_StepMain >= eStepMain::CONT_WAIT; }
    void ContMain() override;
    eStepMain StepMain() const { return m_StepMain; }

private:
    void ContInit();
    void ContTutorial();
    void ShowScreen();
    bool IsFull();  // no more room can be bought; says so
    void AskAddCard();
    void SendAddCard();
    void TellAddedCard();
    void EndAddCard();
    void AskShopMove();

    Ptr<CharacterTopRes> m_CharaTopRes;
    Ptr<CharacterTopForm> m_CharaTopForm;
    Ptr<BoostDtlForm> m_BoostForm;
    Ptr<BoostDtlRes> m_BoostRes;
    eStepMain m_StepMain = eStepMain::NONE;
};

class MenuStackCharacterTop : public MenuStackBase {
public:
    void MenuInsert() override;
};
