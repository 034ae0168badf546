#pragma once
#include <array>
#include <optional>

#include "features/home/HomeBanner.h"
#include "ui/UiScrollListBase.h"
#include "ui/home/HomeResBase.h"

class CardILayout;
class CardItemLayout;
class GameUiSpine;
class UiNoticeLayout;
class UiScrollList;

// The layouts of the home screen, its marks and its banners. It is ready when the town and the server's reply are
// there.
class HomeLayoutRootRes : public HomeResBase {
public:
    static constexpr int32_t ROGBO_PANEL_NUM = 7,
                             ICON_NUM = 9;  // days on a page of the login bonus; icons over the town
    ENUM(eRoot, FRAME, GVG, SIDE, BANNER, PASS, MENU, NUM);
    ENUM(eIcon, TRAVEL, SHOP, EVENT, EVENT2, PVP, SALON, BATTING, HIGH_LEVEL, SHRINE);
    ENUM(eLogbo, CENTER, BOTTOM, TOP, RIGHT);
    ENUM(eList, WINDOW, CLOSE, ITEMS);
    using sBannerData = HomeBanner;
    using Layout = Ptr<GameUiObject>;
    template <size_t N>
    using Layouts = std::array<Layout, N>;

    HomeLayoutRootRes();
    ~HomeLayoutRootRes() override;
    void CreateRoots();  // at once: the server's reply marks them
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;

    void CreateLoginBonusLayout();
    bool IsLoginBonusLayoutReady() const;
    void CreateOtherLayout();
    void CreateBannerListLayout();

    void SetAchieveCount(int32_t count);
    void SetPresentCount(int32_t count);
    void SetGuildNotice(int32_t count);
    void SetGachaNotice(int32_t count);
    void SetNewbieMissionNotice(int32_t slot, int32_t count);  // the first call decides on the slot

    void SetBanner(const std::vector<BannerList>& banners);  // once
    bool SetNoahBannerActive(bool active);                   // the offer wall's
    std::vector<BannerList> NetBannerDataList() const;       // those that have not run out
    std::vector<sBannerData> BannerImageList() const;

    std::function<bool()> CheckLoadScene;
    Layouts<eRoot::NUM> m_RootHomeLayout;
    Layout m_BgLayout, m_Bg2Layout;
    Layouts<4> m_LoginBonusRootLayout;
    Layout m_LoginBonusBgLayout;
    Layouts<3> m_BannerListLayout;
    Layout m_OtherLayout, m_HishoChanceLayout;
    Layouts<ROGBO_PANEL_NUM> m_LoginBonusPanel, m_LoginBonusAnim;
    std::array<Ptr<CardItemLayout>, ROGBO_PANEL_NUM> m_LoginBonusItem;
    Layouts<ICON_NUM> m_MapIcon, m_miniMapIcon;  // large ones in the town's view, others on the home screen
    Layout m_TownBanner, m_CheerBtn, m_BannerLayout;
    std::array<const char*, ICON_NUM> m_miniMapIconAnimLayer{};
    Layout m_RewardLayout;
    Ref<UiScrollList> m_UiScrollList;
    Ptr<GameUiSpine> m_SpineObj;  // the player's figure
    int64_t m_AvatarId = 0;       // whom it shows
    void LoadFigure();
    bool m_HasFigure = false;  // a player without a favourite character is seen without one
    bool IsFigureReady() const;
    bool m_IsEndInit = false;  // the server's reply has been applied
    std::array<Ptr<CardILayout>, ROGBO_PANEL_NUM> m_LoginBonusChara;
    Layout m_BannerList;
    Layouts<2> m_BannerPanel;

private:
    void SetNotice(size_t index, int32_t count, eRoot root, const std::string& path);
    std::optional<std::vector<BannerList>> m_NetBannerDataList;
    std::array<Ptr<UiNoticeLayout>, 6> m_Notice;
    std::optional<std::vector<sBannerData>> m_ImageList;
    std::optional<BannerList> m_NoahBanner;
    std::optional<sBannerData> m_NoahImage;
};

// The first object on the path below a layout; its parts are separated by "/".
SceneObject* FindUnder(const GameUiObject* layout, const std::string& path);

// A row of the window that lists all banners.
class BannerListCell : public UiScrollCell {
public:
    static constexpr float UI_PANEL_SIZE_X = 400, UI_PANEL_SIZE_Y = 120;
    using ImageCache = std::map<std::string, TexturePtr>;
    void Create(const ScrollValue& option) override;  // const ImageCache*, by a banner's file name
    Vec2 GetSize() override { return {UI_PANEL_SIZE_X, UI_PANEL_SIZE_Y}; }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX,
              float offsetY) override;                // const BannerList*
    void SetClickEvent(ClickEvent onClick) override;  // gets the banner's id

private:
    const ImageCache* m_ImageCache = nullptr;
    int32_t m_BannerId = -1, m_TranType = -1;
};
