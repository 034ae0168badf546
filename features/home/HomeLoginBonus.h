#pragma once
#include "features/home/HomeLayoutRootRes.h"
#include "net/commands/Home.h"
#include "ui/home/HomeUtil.h"

class AbsoluteLayout;
class MenuButton;
class UiDLTexture;

// The board of the daily bonus: who brings it, the week with its rewards, and the stamp of today. The home screen's
// menu gives it one bonus after the other.
class HomeLoginBonus : public Object {
public:
    ENUM(eLogInLayoutAnimStep, CREATE, NONE, FADE, MOJI_DISP, DISP, SEAL_PUSH, TALK, END);
    using Bonus = NetHomeGetHomeList::sLoginBonusRewardList;
    static constexpr int32_t LOGBO_VOICE_ID = 1;

    HomeLoginBonus(Ref<HomeLayoutRootRes> layouts, MenuButton& buttons);
    ~HomeLoginBonus() override;
    void Release();
    void ContMain();
    void SetBonusLayoutVariable(int32_t bg_id, int32_t unit_id, int32_t days, std::vector<Bonus> reward_list,
                                const std::string& message);
    bool CheckLoginBonusMove();  // true: this one has been seen
    void NextLoginBonusStep();
    void CloseLogboLayout();
    bool IsDisp() const { return m_LogBoAnimStep > eLogInLayoutAnimStep::FADE; }

private:
    using Layout = GameUiObject;
    void SetLogboPage(int32_t page);
    void ShowLogboReward(size_t panel, const Bonus& bonus);
    bool IsReadyLogboSpine() const;
    void CallbacLoginLayoutAnimEnd(eUiBtnType type);
    void PlayLogbo(const char* from, const char* to);
    Layout& Logbo(int32_t which) const { return *m_HomeLayout->m_LoginBonusRootLayout[size_t(which)]; }
    Layout& TodaysStamp() const;

    Ref<HomeLayoutRootRes> m_HomeLayout;
    Ptr<UiDLTexture> m_LogBoBGTexture;
    std::vector<Bonus> m_LogboList;
    Ptr<GameUiSpine> m_LogboSpine;
    Ref<AbsoluteLayout> m_LogboLogoAnim;
    eLogInLayoutAnimStep m_LogBoAnimStep = eLogInLayoutAnimStep::NONE;
    bool m_SealFlg = false, m_PlaydVoiceFlg = false, m_LogboCloseFlg = false;
    int32_t m_LogboDays = -1, m_LogboUnitId = 0, m_LogboPageNum = 0;
    float m_SealCnt = 0;
    HomeUtil::Digits m_LogboDot;
};
