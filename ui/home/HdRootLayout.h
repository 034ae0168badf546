#pragma once
#include <array>

#include "engine/base/DateTime.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/HomeResource.h"
#include "ui/home/HomeUtil.h"

class CardItemLayout;

// The header's three layouts, and the icons of stones and money in them.
class HdRootLayoutRes : public HomeResBase {
public:
    ENUM(eRootLayout, MAIN, LEFT, RIGHT, NUM);
    ENUM(eItem, STONE, MONEY, ITEMS);

    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;

    GameUiObject* Layout(eRootLayout which) const { return m_UiObject[which]; }
    std::array<Ptr<GameUiObject>, eRootLayout::NUM> m_UiObject;  // none before ContLoad and after Destroy
    std::array<Ptr<CardItemLayout>, eItem::ITEMS> m_ItemLayout;
};

// Shows either who plays or the screen's name with the way back, and keeps the player's figures up to date.
class HdRootLayoutForm : public HomeFormBase {
public:
    ENUM(eHdMode, NONE, MAIN, SUB);
    using eModeType = HomeResource::eModeType;
    static constexpr int32_t LEVEL_DIGIT_NUM = 3, STONE_DIGIT_NUM = 6, FUNDS_DIGIT_NUM = 10, THOUSAND_DIGIT = 3,
                             MILLION_DIGIT = 6, VILLION_DIGIT = 9, TRILLION_DIGIT = 12, MONEY_COUNT_ANIM_FRAME = 45,
                             HD_UPDATE_TIME_MARGINE = 2;

    void SetActive(bool active) override;
    void SetRootLayout(ResBase* res) override { m_HdLayout = As<HdRootLayoutRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;

    void SetHdModeReq(eHdMode mode) { m_ReqHdMode = mode, m_ForceChangeFlg = false; }
    eHdMode GetHdMode() const { return m_HdMode; }
    void ForceSetSubLayoutMode(eModeType type);
    void SetRootLayoutInOutAnim(bool is_in);
    void SetRootLayoutInOutAnimReq(const std::string& label_start, const std::string& label_end, bool loop);
    void SetMoneyResource(int64_t money);
    bool SetStaminaGauge(int32_t now, int32_t max);  // false while the gauge still moves
    void CompleteTransition() { m_IsTransition = false; }
    void ActPrevButton();

    bool IsMoveBackBtn = false;  // from a press of the back button until its animation ends
    eModeType m_ModeType = eModeType::NONE;

private:
    GameUiObject* Main() const { return m_HdLayout->Layout(HdRootLayoutRes::eRootLayout::MAIN); }
    GameUiObject* Left() const { return m_HdLayout->Layout(HdRootLayoutRes::eRootLayout::LEFT); }
    HomeUtil::Digits FindDigits(const char* name, const char* group, std::initializer_list<int32_t> numbers);
    void ContMode();
    void ContStaminaTime();
    void ContNumbers();
    void ShowCaption();
    void CallbackHdLayoutBtnOnClick(int32_t type);
    void CallbackHdLayoutBtnAnimEnd(int32_t type);
    void GoBack();
    void GoHome();
    void GoToShop();
    void LeaveScreen();  // a switch of screens begins here

    Ref<HdRootLayoutRes> m_HdLayout;
    HomeUtil::Digits m_LevelNumImage, m_StoneNumImage, m_MoneyNumImage, m_MoneyDigitNumImage, m_StaminaNumImage;
    Ref<RawImageEx> m_SubHdCap;
    int64_t m_DispMoney = 0, m_PrevMoney = 0;
    float m_AnimMoneyNum = 0;
    int32_t m_MoneyAnimCnt = -1;
    bool m_IsTransition = false, m_ForceChangeFlg = false, m_ClickWait = false, m_SkipBtn01AnimEndActFlg = false;
    eHdMode m_HdMode = eHdMode::NONE, m_ReqHdMode = eHdMode::NONE;
    int32_t m_PrevLevel = -1, m_PrevStamina = -1, m_PrevMaxStamina = -1, m_PrevStone = -1;
    DateTime m_PrevTime;
};
