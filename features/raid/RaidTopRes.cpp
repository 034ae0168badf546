#include "features/raid/RaidTopRes.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "assets/UiDLTexture.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/raid/UtilRaid.h"
#include "framework/screen/UiButtonTypes.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/LatePicture.h"

using Format = ImageName::Raid::eFormat;
using Btn = eUiBtnType_;

namespace {
using Anchor = GameUiObject::AnchorPosition;
using Canvas = GameUiObject::eCanvasType;
constexpr PartRow PARTS[] = {{"res_bg/root_res_bg_0000001", nullptr, Canvas::BOTTOM},
                             {"ef_particle/root_ef_particle", nullptr, Canvas::BOTTOM},
                             {"m_raid/root_m_raid_tl", "root_m_raid_tl_set_m_raid_tl", Canvas::UI, true},
                             {"m_raid/root_m_raid_fr", "root_m_raid_fr_set_m_raid_fr", Canvas::UI, true},
                             {"m_raid/root_m_raid_cr", "root_m_raid_cr_sw_set_bosscall_infotxt"},
                             {"m_raid/root_m_raid_close_cr", "root_m_raid_close_cr_sw_set_bosscall_infotxt"},
                             {"m_raid/root_m_raid_bl", "root_m_raid_bl_sw_set_m_raid_rank", Canvas::UI, true},
                             {"m_raid/root_m_raid_tr", "root_m_raid_tr_sw_set_m_raid_evcost", Canvas::UI, true},
                             {"m_raid/root_m_raid_questinfo_cr", nullptr, Canvas::TOP, true, Anchor::CENTER_CENTER},
                             {"m_raid/root_m_raid_itemuse_cr", nullptr, Canvas::TOP, true, Anchor::CENTER_CENTER}};
static_assert(std::size(PARTS) == RaidTopRes::eUI::NUM);
}  // namespace

RaidTopRes::RaidTopRes() : PartsRes(PARTS) {}

void RaidTopRes::ContLoad() {
    PartsRes::ContLoad();
    for (int32_t i = 0; i < QUESTS; ++i) {
        m_Quests[i] = CreateUI("Layout/m_raid/sub_m_raid_questlist_layout_root", Canvas::NONE);
        (m_QuestRewards[i] = New<CardItemLayout>())->SetLayout();
    }
    const auto* event = NetRaidCache::raidEventList();
    if (event && !event->bossImageList.empty()) m_Boss.Create(event->bossImageList[0].imageId, "event_raid_top");
}
bool RaidTopRes::IsResReady() {
    return PartsRes::IsResReady() && m_Boss.ContLoad() && AllReady(m_QuestRewards) &&
           DiruzorOrizivUtil::UiIsReady(m_Background) && !ComImageLoad::IsAccess(ComImageLoad::PATIENCE);
}

void RaidTopRes::ContInit() {
    PartsRes::ContInit();
    auto &call = (*this)[eUI::CALL_BOSS], &search = (*this)[eUI::SEARCH_ITEM], &bosses = (*this)[eUI::FR];
    (*this)[eUI::EMBERS].SetLayerAnime("img_title_logo_02_eff_01", "s_00", "e_00", true);
    call.SetInOutLayer("root_m_raid_itemuse_cr_sw_set_m_raid_itemuse");
    search.SetInOutLayer("root_m_raid_questinfo_cr_sw_set_m_raid_questinfo");
    for (auto* window : {&call, &search}) window->SetInOutAnimReq("st_out", "st_out");
    for (auto [text, message] : {std::pair{3, 1840}, {6, 1838}, {7, 1823}}) call.SetText(text, ComMes(message));
    (*this)[eUI::TR].SetText(12, UiMes(ui_Raid));
    (*this)[eUI::TR].SetBtnText(Btn::Btn01, UiMes(ui_RaidRecord));
    call.SetBtnText(Btn::Btn00, UiMes(ui_Close));
    search.SetBtnText(Btn::Btn01, UiMes(ui_Close));
    for (int32_t i = 0; i < QUESTS; ++i) {
        m_Quests[i]->SetAddLayout("sub_m_quest_reward", m_QuestRewards[i]->RootLayout());
        search.SetAddLayout("sub_m_event_questlist_" + ToText(i + 1), m_Quests[i]);
    }
    m_BossList = UiScrollList::Create(bosses.UguiRuntime(), bosses.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    if (const auto* event = NetRaidCache::raidEventList()) LoadPictures(*event);
    SetDispActive(true);
}

void RaidTopRes::LoadPictures(const RaidEventList& event) {
    const auto ssr = std::ranges::find(event.bossImageList, static_cast<int32_t>(NetRaid::eBossRarity::SSR),
                                       &RaidBossImageList::rarity);
    struct Picture {
        eUI part;
        const char* view;
        Format format;
        int32_t number;
    };
    const Picture PICTURES[] = {
        {eUI::TL, "res_mtrl_raid_logo_0000", Format::Logo, event.eventBannerImgId},
        {eUI::TL, "res_mtrl_raid_shop", Format::Shop, event.shopBannerImgId},
        {eUI::BL, "res_mtrl_raid_gacha", Format::Gacha, event.gachaBannerImgId},
        {eUI::SEARCH_ITEM, "res_mtrl_raid_infobase_0000", Format::QuestBg, event.questBackImageId},
        {eUI::CALL_BOSS, "res_mtrl_raid_ticketshop", Format::BobticketShop, event.chargeItemId},
        {eUI::CALL_BOSS, "res_mtrl_evitem_l_0000", Format::BossCallItem, event.bossItemId3},
        {eUI::CALL_BOSS, "res_mtrl_raid_boss_ll_00300300", Format::BossLevelReset,
         ssr == event.bossImageList.end() ? 0 : ssr->imageId}};
    m_Background =
        UtilRaid::LoadBackground((*this)[eUI::BG], event.bossImageList.empty() ? event.bossImageId : event.backImgId);
    for (auto& picture : PICTURES) {
        m_Pictures.push_back(New<LatePicture>());
        m_Pictures.back()->Show(&(*this)[picture.part], picture.view,
                                ImageNameExtension::Name(picture.format, picture.number));
    }
}

void RaidTopRes::SetDispActive(bool shown) {
    PartsRes::SetDispActive(shown);
    m_Boss.Show(shown);
    if (!shown) return;
    (*this)[m_isClose ? eUI::CR : eUI::CR_CLOSE].SetActive(false);
    auto& header = (*this)[eUI::TR];
    for (auto [button, closed] :
         {std::pair{Btn::Btn02, Btn::Btn09}, {Btn::Btn03, Btn::Btn08}, {Btn::Btn05, Btn::Btn10}}) {
        header.SetButtonVisible(button, !m_isClose);
        header.SetButtonVisible(closed, m_isClose);
        header.SetButtonForceOff(closed, false);
    }
    header.SetLayerDisp("root_m_raid_tr_sw_set_bosssel_base", !m_isClose);
    if (!m_isClose) return;
    (*this)[eUI::FR].SetActive(false);
    (*this)[eUI::BL].SetButtonVisible(Btn::Btn01, false);
    for (auto button : {Btn::Btn02, Btn::Btn03}) (*this)[eUI::BL].SetButtonForceOff(button, false);
}

void RaidTopRes::Destroy() {
    if (m_BossList) m_BossList->ContReleaseMain();
    m_Boss.Release();
    UtilGame::SafeReleaseArray(m_QuestRewards);
    m_Quests = {};
    PartsRes::Destroy();
}
