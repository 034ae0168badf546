#include "features/home/HomeLayoutRootRes.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "data/GameClock.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Number.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "net/BannerPlace.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHomeTypes.h"
#include "ui/GameUiSpine.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeBottomButton.h"

namespace {
constexpr int32_t NOAH_ID = 999, AVATAR = -3;
constexpr std::initializer_list<int32_t> SILENT{2467, 2629, 5515};
constexpr const char* BANNER_LOCK = "sub_home_banner_panel_set_home_banner_panel_lock";
}  // namespace

SceneObject* FindUnder(const GameUiObject* layout, const std::string& path) {
    if (!layout || !layout->Root()) return nullptr;
    const size_t slash = path.find('/');
    SceneObject* first = layout->Root()->FindBelow(path.substr(0, slash));
    return first && slash != path.npos ? first->FindChild(path.substr(slash + 1)) : first;
}

HomeLayoutRootRes::HomeLayoutRootRes() = default;
HomeLayoutRootRes::~HomeLayoutRootRes() = default;

// --- The layouts

void HomeLayoutRootRes::CreateRoots() {
    using At = AnchorPosition;
    static constexpr struct {
        const char* path;
        At anchor;
    } ROOTS[] = {{"Layout/home/root_home_cl2_layout_root", At::LEFT_CENTER},
                 {"Layout/home/root_home_bl_layout_root", At::LEFT_BOTTOM},
                 {"Layout/home/root_home_cl1_layout_root", At::LEFT_CENTER},
                 {"Layout/home/root_home_tl_layout_root", At::LEFT_TOP},
                 {"Layout/home/root_home_tr_layout_root", At::RIGHT_TOP},
                 {"Layout/home/root_home_br_layout_root", At::RIGHT_BOTTOM}};
    for (size_t i = 0; i < m_RootHomeLayout.size(); ++i)
        m_RootHomeLayout[i] = CreateUI(ROOTS[i].path, eCanvasType::NONE, false, ROOTS[i].anchor);
}

void HomeLayoutRootRes::ContLoad() {
    using On = eCanvasType;
    using At = AnchorPosition;
    m_BgLayout = CreateUI("Layout/home/root_home_bg_layout_root", On::BOTTOM);
    m_Bg2Layout = CreateUI("Layout/home/root_home_bg2_cr_layout_root", On::UI, false, At::RIGHT_CENTER);
    m_BannerList = CreateUI("Layout/home/sub_home_banner_layout_root", On::NONE, true);
    for (auto& panel : m_BannerPanel) panel = CreateUI("Layout/home/sub_home_banner_panel_layout_root", On::NONE, true);
    m_RewardLayout = CreateUI("Layout/c_win/root_c_win_m_layout_root", On::NONE, true);
    m_HishoChanceLayout = CreateUI("Layout/home/sub_home_gacha_ct_layout_root", On::TOP);
    for (auto& icon : m_MapIcon) icon = CreateUI("Layout/home/sub_home_map_btn_01_layout_root", On::TOP);
    for (int32_t i = 0; i < ICON_NUM; ++i) {
        const bool small = i == eIcon::TRAVEL || i == eIcon::SALON || i == eIcon::BATTING;
        m_miniMapIcon[size_t(i)] = CreateUI(
            small ? "Layout/home/sub_home_map_btn_01_s_layout_root" : "Layout/home/sub_home_map_btn_01_layout_root",
            On::TOP);
        m_miniMapIconAnimLayer[size_t(i)] =
            small ? "sw_anim_home_menu_travel_s_con_btn_00" : "sw_anim_home_menu_travel_con_btn_00";
    }
    m_TownBanner = CreateUI("Layout/home/root_home_town_layout_root", On::TOP, false, At::LEFT_TOP);
    m_BannerLayout = CreateUI("Layout/home/sub_home_banner_layout_root", On::NONE);
    m_CheerBtn = CreateUI("Layout/home/sub_home_huki_ouen_layout_root", On::NONE);

    LoadFigure();
}

void HomeLayoutRootRes::LoadFigure() {
    UtilGame::SafeRelease(m_SpineObj);
    m_SpineObj = New<GameUiSpine>(AVATAR, true, GameUiSpine::eCategory::Scene);
    m_AvatarId = GameUser::m_UserAvaterId;
    std::string asset, model;
    if (auto* card = GameUser::GetOwnerCharaFromDbId(GameUser::m_UserAvaterId); card && card->POwnerChara())
        if (auto* chara = card->POwnerChara()->GetMasterParam())
            ParamChara::GetSpineNameFromSpineNo(asset, model, chara->GetSpineNo());
    m_HasFigure = !model.empty();
    if (m_HasFigure) m_SpineObj->InitModelStartAssetbundle(model, asset);
    m_SpineObj->SetAlpha(0);
}

void HomeLayoutRootRes::CreateLoginBonusLayout() {
    constexpr std::pair<const char*, AnchorPosition> ROOTS[] = {
        {"Layout/m_bonus/root_m_bonus_cc_layout_root", AnchorPosition::CENTER_CENTER},
        {"Layout/m_bonus/root_m_bonus_bc_layout_root", AnchorPosition::CENTER_BOTTOM},
        {"Layout/m_bonus/root_m_bonus_tc_layout_root", AnchorPosition::CENTER_TOP},
        {"Layout/m_bonus/root_m_bonus_tr_layout_root", AnchorPosition::RIGHT_TOP}};
    for (size_t i = 0; i < std::size(ROOTS); ++i)
        m_LoginBonusRootLayout[i] = CreateUI(ROOTS[i].first, eCanvasType::NONE, false, ROOTS[i].second);
    for (size_t i = 0; i < ROGBO_PANEL_NUM; ++i) {
        m_LoginBonusPanel[i] = CreateUI("Layout/m_bonus/sub_m_bonus_item_frame_layout_root", eCanvasType::NONE);
        m_LoginBonusAnim[i] = CreateUI("Layout/m_bonus/sub_m_bonus_item_anim_layout_root", eCanvasType::NONE);
        m_LoginBonusItem[i] = New<CardItemLayout>(), m_LoginBonusItem[i]->SetLayout();
        m_LoginBonusChara[i] = New<CardILayout>(), m_LoginBonusChara[i]->SetLayout();
    }
    m_LoginBonusBgLayout = CreateUI("Layout/res_bg/root_res_bg_0000000_layout_root", eCanvasType::NONE, true);
}

bool HomeLayoutRootRes::IsLoginBonusLayoutReady() const {
    return AllReady(m_LoginBonusRootLayout) && AllReady(m_LoginBonusPanel) && AllReady(m_LoginBonusAnim) &&
           AllReady(m_LoginBonusItem) && AllReady(m_LoginBonusChara);
}

void HomeLayoutRootRes::CreateOtherLayout() {
    m_OtherLayout = CreateUI("Layout/home/root_home_menu_layout_root", eCanvasType::NONE, true);
}

void HomeLayoutRootRes::CreateBannerListLayout() {
    m_BannerListLayout = {CreateUI("Layout/home/root_home_banner_list_cc_layout_root", eCanvasType::NONE),
                          CreateUI("Layout/home/root_home_banner_list_tl_layout_root", eCanvasType::NONE, false,
                                   AnchorPosition::LEFT_TOP),
                          CreateUI("Layout/home/root_home_banner_list_fl_layout_root", eCanvasType::NONE, false,
                                   AnchorPosition::LEFT_TOP, true)};
    GameUiObject& items = *m_BannerListLayout[eList::ITEMS];
    m_UiScrollList = UiScrollList::Create(items.UguiRuntime(), items.UiBase() ? items.UiBase()->ScrollSp() : nullptr,
                                          UiScrollList::eDirection::V);
}

bool HomeLayoutRootRes::IsFigureReady() const { return !m_HasFigure || m_SpineObj->IsReady(); }
bool HomeLayoutRootRes::IsResReady() {
    const auto made = [](const Layout& layout) { return layout && layout->ChkInitLayout(); };
    if (!m_RootHomeLayout[0] || !m_ImageList || ComImageLoad::IsAccess()) return false;
    if (!std::ranges::all_of(m_MapIcon, made) || !std::ranges::all_of(m_miniMapIcon, made)) return false;
    if (m_SpineObj && !IsFigureReady()) {
        m_SpineObj->ContMain(false);
        return false;
    }
    return CheckLoadScene && CheckLoadScene() && std::ranges::all_of(m_BannerPanel, made) && made(m_CheerBtn) &&
           m_IsEndInit && HomeResBase::IsResReady();
}

void HomeLayoutRootRes::Destroy() {
    if (auto list = std::exchange(m_UiScrollList, nullptr)) list->ContReleaseMain();
    UtilGame::SafeReleaseArray(m_Notice);
    UtilGame::SafeRelease(m_SpineObj);
    UtilGame::SafeReleaseArray(m_LoginBonusItem);
    UtilGame::SafeReleaseArray(m_LoginBonusChara);
    HomeResBase::Destroy();  // releases the layouts
    m_RootHomeLayout = {}, m_LoginBonusRootLayout = {}, m_BannerListLayout = {}, m_LoginBonusPanel = {},
    m_LoginBonusAnim = {}, m_MapIcon = {};
    m_miniMapIcon = {}, m_BannerPanel = {};
    for (auto* one : {&m_BgLayout, &m_Bg2Layout, &m_LoginBonusBgLayout, &m_OtherLayout, &m_HishoChanceLayout,
                      &m_TownBanner, &m_CheerBtn, &m_BannerLayout, &m_RewardLayout, &m_BannerList})
        *one = nullptr;
}

// --- Marks

void HomeLayoutRootRes::SetNotice(size_t index, int32_t count, eRoot root, const std::string& path) {
    auto& notice = m_Notice[index];
    if (!notice)
        if (auto* place = FindUnder(m_RootHomeLayout[root], path))
            notice = UiNoticeLayout::Create(place, UiNoticeLayout::eUseType::EXCLAMATION);
    if (notice) notice->SetMark(count > 0);
}
namespace {
std::string NoticePath(const std::string& group, int32_t holder, int32_t mark) {
    return group + " (AbsoluteLayout)/temp_c_parts_notice_" + ToTextPadded(holder, 2) +
           " (AbsoluteLayout)/c_parts_notice_" + ToTextPadded(mark, 2) + " (AbsoluteLayout)";
}
}  // namespace
void HomeLayoutRootRes::SetAchieveCount(int32_t count) {
    SetNotice(1, count, eRoot::SIDE, NoticePath("set_home_side_btn", 2, 2));
}
void HomeLayoutRootRes::SetPresentCount(int32_t count) {
    SetNotice(2, count, eRoot::SIDE, NoticePath("set_home_side_btn", 3, 3));
}
void HomeLayoutRootRes::SetGuildNotice(int32_t count) {
    SetNotice(3, count, eRoot::MENU, NoticePath("con_btn_07", 4, 4));
}
void HomeLayoutRootRes::SetGachaNotice(int32_t count) {
    SetNotice(4, count, eRoot::MENU, NoticePath("con_btn_08", 3, 3));
}
void HomeLayoutRootRes::SetNewbieMissionNotice(int32_t slot, int32_t count) {
    SetNotice(5, count, eRoot::BANNER, NoticePath("set_home_banner_s_" + ToTextPadded(slot + 1, 2), slot + 5, 5));
}

// --- Banners

void HomeLayoutRootRes::SetBanner(const std::vector<BannerList>& banners) {
    if (m_NetBannerDataList) return;
    m_NetBannerDataList.emplace();
    m_ImageList.emplace();
    auto* bar = HomeBottomButton::Instance();
    if (bar) bar->ResetBanner();
    int32_t inBar = 0;
    for (auto& banner : banners) {
        if (banner.displayFlg == eBannerPlace::BAR && bar) bar->SetBanner(inBar++, banner);
        if (banner.displayFlg == eBannerPlace::OTHER_HALL ||
            (banner.displayFlg > eBannerPlace::BOARD && banner.displayFlg != eBannerPlace::ICON))
            continue;
        m_NetBannerDataList->push_back(banner);
        if (banner.displayFlg != eBannerPlace::HOME) continue;
        const size_t index = m_ImageList->size();
        m_ImageList->emplace_back();
        ComImageLoad::SetRequest(banner.imageFileName,
                                 [self = Ref<HomeLayoutRootRes>(this), banner, index](const TexturePtr& image) {
                                     if (self && self->m_ImageList && index < self->m_ImageList->size())
                                         (*self->m_ImageList)[index] = {banner, image};
                                 });
    }
}

bool HomeLayoutRootRes::SetNoahBannerActive(bool active) {
    if (!m_NetBannerDataList || !m_ImageList) return false;
    if (!active) {
        std::erase_if(*m_NetBannerDataList, [](auto& banner) { return banner.bannerId == NOAH_ID; });
        std::erase_if(*m_ImageList, [](auto& image) { return image.m_BannerId == NOAH_ID; });
        if (!m_ImageList->empty()) m_ImageList->back().ShowOn(*m_BannerPanel[0], BANNER_LOCK, SILENT);
        return true;
    }
    if (!m_NoahBanner) {
        m_NoahBanner.emplace();
        m_NoahBanner->bannerId = NOAH_ID;
        m_NoahBanner->imageFileName = "res_banner_0023.png";
        m_NoahBanner->tranType = SceneHomeTypes::eSceneTranType::NOAR;
        m_NoahBanner->displayFlg = eBannerPlace::HOME;
        m_NoahBanner->eventEndDt = DateTime(9999, 12, 31);
    }
    m_NetBannerDataList->push_back(*m_NoahBanner);
    const auto entry = [banner = *m_NoahBanner](const TexturePtr& image) {
        sBannerData data(banner, image);
        data.m_ActiveDate = banner.eventEndDt;
        return data;
    };
    if (!m_NoahImage) {
        m_NoahImage = entry(nullptr);
        ComImageLoad::SetRequest(m_NoahBanner->imageFileName,
                                 [self = Ref<HomeLayoutRootRes>(this), entry](const TexturePtr& image) {
                                     if (!self) return;
                                     self->m_NoahImage = entry(image);
                                     for (auto& one : *self->m_ImageList)
                                         if (one.m_BannerId == NOAH_ID) one = *self->m_NoahImage;
                                 });
    }
    m_ImageList->push_back(*m_NoahImage);
    return true;
}

std::vector<BannerList> HomeLayoutRootRes::NetBannerDataList() const {
    auto running = m_NetBannerDataList.value_or(std::vector<BannerList>());
    std::erase_if(running, [](auto& banner) { return HomeBanner::IsPast(banner.endDt); });
    return running;
}
std::vector<HomeLayoutRootRes::sBannerData> HomeLayoutRootRes::BannerImageList() const {
    auto running = m_ImageList.value_or(std::vector<sBannerData>());
    // Those without a picture have not been loaded yet, or cannot be had.
    std::erase_if(running, [](auto& image) {
        return !image.m_Image || image.m_Image == Texture::Error() || HomeBanner::IsPast(image.m_ActiveDate);
    });
    return running;
}

// --- A row of the banner list

void BannerListCell::Create(const ScrollValue& option) {
    m_UiObject = CreateUi("Layout/home/sub_home_banner_list_panel_layout_root");
    if (auto* cache = option.Get<const ImageCache*>()) m_ImageCache = *cache;
    m_UiObject->SetText(1, ComMes(common_HomeBannerEventEnd01));
    m_UiObject->SetText(2, ComMes(common_HomeBannerEventEnd02));
}

void BannerListCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    if (auto* shown = item.Get<const BannerList*>(); shown && *shown) {
        const BannerList& banner = **shown;
        m_BannerId = banner.bannerId, m_TranType = banner.tranType;
        if (m_ImageCache)
            if (auto image = m_ImageCache->find(banner.imageFileName); image != m_ImageCache->end()) {
                m_UiObject->SetTextureChange("res_banner", image->second);
                m_UiObject->SetImageDisp("res_banner", image->second != nullptr);  // it may still come
            }
        const bool period = banner.periodDisplayFlg && !DateTimeExtension::isDefaultValue(banner.endDt);
        m_UiObject->SetText(0, period ? HomeBanner::Until(banner.eventEndDt) : "");
        m_UiObject->SetImageDisp("col", false);
        m_UiObject->SetActive(true);
        const bool over = HomeBanner::IsPast(banner.eventEndDt);
        m_UiObject->SetLayerDisp("sub_home_banner_list_panel_set_home_banner_panel_lock", over);
        m_UiObject->SetText(2, HomeBanner::NoteOf(over, m_BannerId, m_TranType, SILENT));
    }
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void BannerListCell::SetClickEvent(ClickEvent onClick) {
    for (auto& button : m_UiObject->ButtonList())
        if (button) button->SetCallbackAnimEnd([this, onClick](auto&&...) { onClick(m_BannerId); });
}
