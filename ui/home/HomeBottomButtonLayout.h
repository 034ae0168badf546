#pragma once
#include <array>

#include "features/home/HomeBanner.h"
#include "framework/util/OfPlayer.h"
#include "game/BackKey.h"
#include "net/commands/Msg.h"
#include "ui/home/ChatNotice.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class UiNoticeLayout;
class UiButtonAnimeBase;

// The menu bar's pages, banners and chat button.
class HomeBottomButtonRes : public HomeResBase {
public:
    static constexpr int32_t BANNER_NUM = 5;
    ENUM(eRootLayout, MAIN, MAIN2, BANNER, BG, NUM);

    void ContLoad() override;
    bool IsResReady() override;
    void ContInit() override;
    void Destroy() override;

    Ptr<GameUiObject> m_ChatLayout, m_InfoLayout, m_HelpLayout;
    std::array<Ptr<GameUiObject>, eRootLayout::NUM> m_HomeBtnLayout;
    std::array<Ptr<GameUiObject>, BANNER_NUM> m_BannerLayout;
};

// Opens and closes the bar, leads to the features, and tells of new messages.
class HomeBottomButtonForm : public HomeFormBase {
public:
    using Newest = NetMsgGetUnreadCount::sNewmsgList;
    using sBannerData = HomeBanner;

    void Destroy() override;
    void SetActive(bool active) override;
    void SetRootLayout(ResBase* res) override { m_ResLayout = As<HomeBottomButtonRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;

    void SetActive(bool enable, bool is_anim);  // open or closed
    bool GetActive() const { return m_NowActive; }
    void SetVisible(bool enable);
    void SetBanner(int32_t slot, const BannerList* banner);
    void SetNoticeChat(const UnreadCountList& counts, const Newest* newest);
    void SetNoticeChat(const UnreadCountList& counts, const Newest* newest, bool is_resque);

    // Of the chats in guild battles, too
    static std::string MessageText(const Newest& message);
    static void LightChatButton(GameUiObject& chat, bool lit);  // there is something to read

    static inline std::array<std::optional<BannerList>, HomeBottomButtonRes::BANNER_NUM> m_BannerList;

private:
    using Root = HomeBottomButtonRes::eRootLayout;
    GameUiObject* Layout(Root which) const { return m_ResLayout->m_HomeBtnLayout[which]; }
    void Open(bool is_anim);
    void Close(bool is_anim);
    void CheckFeatures();
    void ShowInfo(const Newest& message);
    void TakeBannerImage(int32_t slot, int32_t id, const TexturePtr& image);
    void ShowBanners();
    void CallbackHomeBottomBtnClick(int32_t type);
    void CallbackHomeBottomBtnAnimEnd(int32_t type);
    void CallbackChatAnimEnd(int32_t type);
    void CallbackInfoAnimEnd();
    void CallbackBannerBtnAnimEnd(int32_t slot);

    Ref<HomeBottomButtonRes> m_ResLayout;
    Ptr<UiNoticeLayout> m_NoticeChatLayout;
    Newest m_FirstMsg;
    std::array<sBannerData, HomeBottomButtonRes::BANNER_NUM> m_ImageList;     // as m_BannerList
    std::array<int32_t, HomeBottomButtonRes::BANNER_NUM> m_ShownBanner = {};  // which of them a place shows, or -1
    inline static OfPlayer<int32_t> m_NoticeNum;                              // known also after a fight
    ChatNotice m_Notice;
    bool m_NowActive = false, m_BackEnabled = true, m_ResqueFlg = false, m_ChkFlg = true;
    BackKey m_BackKey;  // while the bar is open
};
