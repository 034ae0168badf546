#pragma once
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "framework/util/ActMode.h"
#include "game/BackKey.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/MenuHomeBase.h"

class BtlSkillSelectCom;
class CardILayout;
class ExtraWindowForm;
class ExtraWindowRes;
class GameCardDataAdapter;
class GameUiObject;
class SkillLearnWindowForm;
class SkillLearnWindowRes;
class SoulBoardTopForm;
class UiButtonAnimeBase;

// The window over the soul board about a character's skill attack: its own one and one that it has learned, which of
// them it uses, and the ways to learn one and to raise both.
class SkillLearnWindowMenuStack : public MenuStackBase {
public:
    SkillLearnWindowMenuStack(int64_t cardDbId, SoulBoardTopForm* soulBoard);
    ~SkillLearnWindowMenuStack() override;
    void MenuInsert() override;

    int64_t m_CardDataDbID;
    Ref<SoulBoardTopForm> m_SoulBoardTop;
};

class SkillLearnWindowMenu : public MenuHomeBase {
public:
    SkillLearnWindowMenu();
    ~SkillLearnWindowMenu() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override { m_ActMode.Exec(); }
    void ContRelease() override;
    static std::string ErrorText(int32_t code);  // why the skill cannot be switched now

    int64_t m_cardDbId = -1;
    Ref<SoulBoardTopForm> SoulBoardTop;
    Ptr<SkillLearnWindowRes> m_Res;
    Ptr<SkillLearnWindowForm> m_Form;
    Ptr<ExtraWindowRes> m_ExSkillWindowRes;
    Ptr<ExtraWindowForm> m_ExSkillWindowForm;  // for both of its skill attacks

private:
    using Handler = void (SkillLearnWindowMenu::*)(int32_t act);
    void Req(Handler mode);
    std::function<void()> Action(Handler mode);
    std::function<void()> ExtraSkill(int32_t extraKind, int32_t skillKind);
    GameCardDataAdapter& Card() const;
    void ShowBoard(bool shown);
    void ReturnFromLearning();
    void md_Init(int32_t) {}
    void md_Close(int32_t act);
    void md_LearnSkill(int32_t act);
    void md_ChangeSkill(int32_t act);
    void ChangeAnswered(eUiBtnType answer);
    void md_ErrorDialog(int32_t act);

    ActMode m_ActMode;
    Ptr<BtlSkillSelectCom> m_ComSkillSelect;
    int32_t m_ErrorType = -1;
    bool m_Released = false;
    BackKey m_BackKey;
};

class SkillLearnWindowRes : public ResBase {
public:
    ~SkillLearnWindowRes() override;
    bool IsReady() override;
    void Destroy() override;
    void CreateUI();
    void FadeIn();
    void FadeOut();
    bool IsFadeEnd() const;

    Ptr<GameUiObject> m_UiObj, m_SubBtlSkillLayout, m_SubLernSkillLayout;
    Ptr<CardILayout> m_CardILayout;  // from whom it has learned
    Ref<UiButtonAnimeBase> m_ButtonScreen, m_ButtonClose, m_SkillLearnBtn, m_SkillChangeBtn, m_BtlSkillExReleaseBtn,
        m_BtlSkillForceEx, m_LearnSkillExReleaseBtn, m_LearnSkillForceEx;
};

class SkillLearnWindowForm : public HomeFormBase {
public:
    std::function<void()> OnClickClose, OnClickLearnSkill, OnClickChangeSkill, OnClickExBtlSkillRelease,
        OnClickExBtlSkillForce, OnClickExLearnSkillRelease, OnClickExLearnSkillForce;
    void SetRootLayout(ResBase* res) override { m_Res = As<SkillLearnWindowRes>(res); }
    void SetActive(bool active) override;
    void ContWaitMain() override;
    void InitUI(const GameCardDataAdapter& card);
    void UpdateUI(const GameCardDataAdapter& card);

private:
    void Fill(const GameCardDataAdapter& card);
    void _addButton(UiButtonAnimeBase* button, std::function<void()> SkillLearnWindowForm::*action);
    Ptr<SkillLearnWindowRes> m_Res;
};
