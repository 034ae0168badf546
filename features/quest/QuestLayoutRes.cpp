#include "features/quest/QuestLayoutRes.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "assets/SoundTypes.h"
#include "assets/UiDLTexture.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Material.h"
#include "features/quest/QuestDropBalloon.h"
#include "game/UtilGame.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiScrollListBase.h"
#include "ui/home/HomeUtil.h"

namespace {
using Place = QuestSelectResTypes::eMAIN_LAYOUT_ANCHOR_POS;
constexpr const char *PICTURE = "btn_m_quest_top_menu_00",
                     *ICON = "Layout/res_card/Resources/sub_res_card_item_layout_root";
std::string Path(const std::string& name) { return "Layout/m_quest/" + name + "_layout_root"; }
}  // namespace

// --- Pictures

QuestSelectResTypes::PanelTexData::PanelTexData(const RawImageEx& image)
    : m_Texture(image.Texture()),
      m_AlphaTexture(image.AlphaTexture()),
      m_Material(image.Material()),
      m_MaterialMul(image.m_MaterialMul),
      m_MaterialAdd(image.m_MaterialAdd),
      m_Uv(image.UvRect()) {}

void QuestSelectResTypes::PanelTexData::SetPanelData(RawImageEx* image) const {
    if (!image) return;
    image->SetTexture(m_Texture);
    image->SetAlphaTexture(m_AlphaTexture);
    image->SetMaterial(m_Material);
    image->m_MaterialMul = m_MaterialMul;
    image->m_MaterialAdd = m_MaterialAdd;
    image->SetUvRect(m_Uv);
}
void QuestSelectResTypes::PanelTexData::SetNullData(RawImageEx* image) {
    if (image) Paste(image, image->Texture());
}

void QuestSelectResTypes::Paste(RawImageEx* image, const std::shared_ptr<Texture>& texture, ePaste how) {
    if (!image) return;
    image->SetTexture(texture);
    image->SetAlphaTexture(nullptr);
    image->m_MaterialMul = nullptr;
    image->m_MaterialAdd = how == ePaste::GLOW ? std::make_shared<Material>("PlainAdd") : nullptr;
    image->SetMaterial(image->m_MaterialAdd);
    image->SetUvRect({0, 0, 1, 1});
}
void QuestSelectResTypes::PasteOnButton(GameUiObject& part, const std::string& button,
                                        const std::shared_ptr<Texture>& texture) {
    Paste(part.GetRawImageEx("layer", "btn", button), texture);
    Paste(part.GetRawImageEx("layer", "btn_ef", button), texture, ePaste::GLOW);
}

// --- The frame

void QuestFrameRes::ContLoad() {
    using A = AnchorPosition;
    static constexpr std::pair<const char*, int32_t> ROOTS[] = {{"cc", A::CENTER_CENTER}, {"tl", A::LEFT_TOP},
                                                                {"fr", A::RIGHT_TOP},     {"fr2", A::RIGHT_TOP},
                                                                {"bl", A::LEFT_BOTTOM},   {"bc", A::CENTER_BOTTOM}};
    for (size_t i = 0; i < m_UiObject.size(); ++i)
        m_UiObject[i] = CreateUI(Path("root_m_quest_" + std::string(ROOTS[i].first)), eCanvasType::NONE, false,
                                 static_cast<A>(ROOTS[i].second), true);
    m_HdLayoutObj01 = CreateUI(Path("sub_m_quest_hd_01"), eCanvasType::NONE);
    m_HdLayoutObj02 = CreateUI(Path("sub_m_quest_hd_02"), eCanvasType::NONE);
    m_BgTcObj = CreateUI(Path("root_m_quest_bg_tc"), eCanvasType::NONE, false, A::CENTER_TOP);
    m_BgTrObj = CreateUI(Path("root_m_quest_bg_tr"), eCanvasType::NONE, false, A::RIGHT_TOP);
    m_BgBcObj = CreateUI(Path("root_m_quest_bg_bc"), eCanvasType::NONE, false, A::CENTER_BOTTOM);
    m_BgObj2 = CreateUI("Layout/res_bg/root_res_bg_0000001_layout_root", eCanvasType::NONE);
    for (auto& mark : m_Hd01NewObject) mark = UiNew02Layout::Create();
    m_BgTexture = New<UiDLTexture>();
    m_BgTexture->LoadAsyncBG(BACKGROUND);
}

void QuestFrameRes::ContInit() {
    m_HdLayoutObj01->SetInOutLayer("sub_m_quest_hd_01_set_m_quest_hd_01");
    m_HdLayoutObj02->SetInOutLayer("sub_m_quest_hd_02_set_m_quest_hd_02");
    for (auto* bar : {m_HdLayoutObj01.Get(), m_HdLayoutObj02.Get()}) bar->SetInOutAnimReq("e_02", "e_02");
    m_BgTcObj->SetAddView(m_HdLayoutObj02, "root_m_quest_bg_tc_sub_m_quest_hd_02");
    m_BgTrObj->SetAddView(m_HdLayoutObj01, "root_m_quest_bg_tr_sub_m_quest_hd_01");
    m_BgObj2->SetCanvasType(eCanvasType::BOTTOM);
    for (const char* arrow : {"sw_anim_m_quest_arrow_s_con_btn_09", "sw_anim_m_quest_arrow_s_con_btn_10"})
        m_HdLayoutObj01->SetLayerAnime(arrow, "logo_act", "loen_act", true);
    for (size_t i = 0; i < m_Hd01NewObject.size(); ++i)
        m_HdLayoutObj01->SetAddView(m_Hd01NewObject[i]->UiObject(),
                                    std::string("sw_set_m_quest_hd_01_c_parts_new_02_") + char('a' + i));
}

bool QuestFrameRes::IsResReady() {
    if (m_mode == MODE::WAIT || !m_BgTexture->IsLoaded()) return false;
    if (!std::ranges::all_of(m_Hd01NewObject, [](auto& mark) { return mark->UiObject()->ChkInitLayout(); }))
        return false;
    if (m_BgTexture->IsFound())
        if (auto* image = m_BgObj2->GetRawImageEx("res_bg"); image && !m_InitFlg) m_BgTexture->GetTextureData(image);
    return HomeResBase::IsResReady();
}

void QuestFrameRes::Leave() {
    if (--m_Users <= 0) Destroy();
}
void QuestFrameRes::Destroy() {
    UtilGame::SafeReleaseArray(m_Hd01NewObject);
    UtilGame::SafeRelease(m_BgTexture);
    HomeResBase::Destroy();
}

// --- What both views have

void QuestViewRes::Share(const Ptr<QuestFrameRes>& other) {
    m_Frame = other ? other : New<QuestFrameRes>();
    m_Frame->Join();
}
void QuestViewRes::AddBadge(GameUiObject& part, const std::string& layer) {
    m_Badge.push_back(UiNoticeLayout::Create(layer, &part, UiNoticeLayout::eUseType::EXCLAMATION));
}

bool QuestViewRes::IsResReady() {
    if (m_Ready) return true;
    if (m_mode == MODE::WAIT || !m_Frame || !m_Frame->IsReady() || !HomeResBase::IsResReady() || !IsPictureReady())
        return false;
    if (!std::ranges::all_of(m_Badge, [](auto& badge) { return badge->UiObject()->ChkInitLayout(); })) return false;
    for (auto& badge : m_Badge) badge->SetMark(false);
    return m_Ready = true;
}
void QuestViewRes::Destroy() {
    UtilGame::SafeReleaseArray(m_Badge);
    HomeResBase::Destroy();
    if (auto frame = std::exchange(m_Frame, nullptr)) frame->Leave();
}

// --- The board

Ptr<QuestTopLayoutRes> QuestTopLayoutRes::Setup(const std::string& eventTabId, eTopLayoutKind topKind,
                                                QuestMainLayoutRes* mainRes) {
    if (HomeUtil::IsErrorPage()) return this;
    Share(mainRes ? mainRes->Frame() : nullptr);
    m_TopLayoutKind = topKind;
    m_EventTexId = mainRes && !mainRes->m_EventTexId.empty() ? mainRes->m_EventTexId[0] : eventTabId;
    m_TopLayoutObj = CreateUI(Path("sub_m_quest_main"), eCanvasType::NONE);
    for (auto scale : PanelScaleList) {
        m_TopPanelObj.push_back(CreateUI(
            Path(scale == ePanelScale::SMALL ? "sub_m_quest_panel_s" : "sub_m_quest_panel"), eCanvasType::NONE));
        m_TopPanelDropItem.push_back(CreateUI(ICON, eCanvasType::NONE));
    }
    return this;
}

void QuestTopLayoutRes::ContInit() {
    constexpr size_t HIGH_LEVEL = 5, EVENTS = 6;
    m_TopLayoutObj->SetInOutLayer("sub_m_quest_main_sub_m_quest_panel_05");
    m_TopLayoutObj->SetInOutAnimReq("s_00", "s_00");
    for (size_t i = 0; i < m_TopPanelObj.size(); ++i) {
        auto& panel = *m_TopPanelObj[i];
        const bool small = PanelScaleList[i] == ePanelScale::SMALL;
        m_TopLayoutObj->SetAddView(
            &panel, "sub_m_quest_main_sub_m_quest_panel_" + ToTextPadded(static_cast<int32_t>(i) + 1, 2));
        AddBadge(panel, small ? "sub_m_quest_panel_s_c_parts_notice_icon" : "sub_m_quest_panel_c_parts_notice_icon");
        panel.SetActive(i != HIGH_LEVEL);
        if (auto* button = panel.GetButton(eUiBtnType::Btn00)) {
            button->SetOnClickSeReq(eSeSys::OPEN);
            if (i != EVENTS) button->SetEnableTouch(false);
        }
        QuestDropBalloon::Nest(panel, m_TopPanelDropItem[i]);
        QuestDropBalloon::SetShown(panel, small ? "sub_m_quest_panel_s" : "sub_m_quest_panel",
                                   QuestDropBalloon::eSize::LARGE, false);
        if (i == EVENTS) continue;
        panel.SetLayerColor(std::string(small ? "sub_m_quest_panel_s_" : "sub_m_quest_panel_") + PICTURE,
                            {0.5f, 0.5f, 0.5f, 1});
        panel.SetSibilingLayerAnime(small ? "sw_anim_m_quest_top_menu_fr_s_ef_btn_m_quest_top_menu_fr_ef_01_d"
                                          : "sw_anim_m_quest_top_menu_fr_ef_btn_m_quest_top_menu_fr_ef_01_d",
                                    "s_00", "s_00", false);
    }
    auto& events = *m_TopPanelObj[TOP_PANEL_NUM - 2];
    auto* image = events.GetRawImageEx(PICTURE);
    if (!image) return;
    m_EventPanelData = std::make_shared<PanelTexData>(*image);
    const auto picture = ComImageLoad::Picture("res_mtrl_quest_top_" + m_EventTexId + ".png");
    Paste(image, picture);
    PasteOnButton(events, "con_btn_00", picture);
}

bool QuestTopLayoutRes::IsPictureReady() { return !ComImageLoad::IsAccess(ComImageLoad::PATIENCE); }

void QuestTopLayoutRes::Destroy() {
    QuestViewRes::Destroy();
    m_TopLayoutObj = nullptr;
    m_TopPanelObj.clear(), m_TopPanelDropItem.clear();
}

// --- The lists

Ptr<QuestMainLayoutRes> QuestMainLayoutRes::Setup(const std::vector<std::string>& eventTabId,
                                                  const std::vector<std::string>&, eTopLayoutKind topKind,
                                                  QuestTopLayoutRes* topRes) {
    if (HomeUtil::IsErrorPage()) return this;
    Share(topRes ? topRes->Frame() : nullptr);
    m_TopLayoutKind = topRes ? topRes->TopLayoutKind() : topKind;
    m_EventTexId = eventTabId;
    const auto make = [this](const char* name, AnchorPosition anchor = AnchorPosition::CENTER_CENTER,
                             bool adjust = false) {
        return CreateUI(Path(name), eCanvasType::NONE, false, anchor, adjust);
    };
    m_SideLayoutObj = make("sub_m_quest_side");
    m_SubLayoutObj = make("sub_m_quest_sub", AnchorPosition::CENTER_CENTER, true);
    m_SidePanelObj = make("sub_m_quest_panel");
    m_SidePanelDropItem = CreateUI(ICON, eCanvasType::NONE);
    m_ChLayoutObj = make("sub_m_quest_sub_ch", AnchorPosition::CENTER_CENTER, true);
    m_ChNameBcObj = make("sub_m_quest_ch_name_bc", AnchorPosition::CENTER_BOTTOM);
    m_ChNameBlObj = make("sub_m_quest_ch_name_bl", AnchorPosition::LEFT_BOTTOM);
    m_KeyIconObj = CreateUI(ICON, eCanvasType::NONE);
    m_FolderUnlockObj = make("sub_m_quest_titlebar_unlock", AnchorPosition::LEFT_TOP);
    auto* cache = UiDLTextureCache::Instance();
    for (const char* pack : FOLDER_PACKS)
        if (cache && !cache->IsChaced(pack)) cache->LoadAsync(pack);
    return this;
}

void QuestMainLayoutRes::ContInit() {
    const std::tuple<GameUiObject*, const char*> inOut[] = {
        {m_SideLayoutObj, "sub_m_quest_side_sub_m_quest_panel"},
        {m_ChNameBcObj, "sub_m_quest_ch_name_bc_img_m_quest_name_plate_sh"},
        {m_ChNameBlObj, "sub_m_quest_ch_name_bl_set_m_quest_ch_name"}};
    for (auto [part, layer] : inOut) {
        part->SetInOutLayer(layer);
        part->SetInOutAnimReq("e_02", "e_02");
    }
    for (auto* list : {m_SubLayoutObj.Get(), m_ChLayoutObj.Get()}) {
        list->SetText(0, "");
        list->SetActive(false);
    }
    const std::tuple<int32_t, GameUiObject*, const char*> places[] = {
        {Place::tl, m_SideLayoutObj, "root_m_quest_tl_sub_m_quest_side"},
        {Place::fr, m_SubLayoutObj, "root_m_quest_fr_sub_m_quest_sub"},
        {Place::fr2, m_ChLayoutObj, "root_m_quest_fr2_sub_m_quest_sub_ch"},
        {Place::bc, m_ChNameBcObj, "root_m_quest_bc_sub_m_quest_ch_name"},
        {Place::bl, m_ChNameBlObj, "root_m_quest_bl_sub_m_quest_ch_name"}};
    for (auto [root, part, layer] : places) m_Frame->m_UiObject[static_cast<size_t>(root)]->SetAddView(part, layer);

    m_SideLayoutObj->SetAddView(m_SidePanelObj, "sub_m_quest_side_sub_m_quest_panel");
    QuestDropBalloon::Nest(*m_SidePanelObj, m_SidePanelDropItem);
    for (int32_t tab = 1; tab <= SIDE_TAB_NUM; ++tab)
        AddBadge(*m_SideLayoutObj, "sw_set_m_quest_side_c_parts_notice_icon_" + ToTextPadded(tab, 2));
    m_Frame->m_HdLayoutObj01->SetAddView(m_KeyIconObj, "sw_temp_res_card_item_00_res_card_item_00");
    for (int32_t type = eUiBtnType::Btn01; type <= eUiBtnType::Btn04; ++type)
        if (auto* button = m_SideLayoutObj->GetButton(static_cast<eUiBtnType>(type))) button->ForceOffNoEnable(false);

    constexpr const char* EFFECT = "sw_anim_m_quest_panel_unlock_img_result_eff_2";
    m_FolderUnlockObj->SetInOutLayer(EFFECT);
    FolderUnlockOpenTime = m_FolderUnlockObj->GetAnimeLabelKeyFrame(EFFECT, "s_01");
    m_SubLayoutObj->SetAddView(m_FolderUnlockObj, "sub_m_quest_sub_set_m_quest_sub");
    m_FolderUnlockObj->SetActive(false);
    if (auto* image = m_SidePanelObj->GetRawImageEx(PICTURE)) m_EventPanelData = std::make_shared<PanelTexData>(*image);
    if (m_EventTexId.empty()) return;
    for (auto [tab, look] : {std::pair{&m_EventTabOnTex, "_on.png"}, {&m_EventTabOffTex, "_off.png"}})
        *tab = ComImageLoad::Picture("res_mtrl_quest_tab_" + m_EventTexId[0] + look);
}

bool QuestMainLayoutRes::IsPictureReady() {
    auto* cache = UiDLTextureCache::Instance();
    return (!cache || cache->IsLoaded()) && !ComImageLoad::IsAccess(ComImageLoad::PATIENCE);
}

void QuestMainLayoutRes::Destroy() {
    if (m_SideLayoutObj)
        if (auto* cache = UiDLTextureCache::Instance())
            for (const char* pack : FOLDER_PACKS) cache->Unload(pack);
    QuestViewRes::Destroy();
    for (auto* part : {&m_SideLayoutObj, &m_SubLayoutObj, &m_SidePanelObj, &m_SidePanelDropItem, &m_ChLayoutObj,
                       &m_ChNameBcObj, &m_ChNameBlObj, &m_KeyIconObj, &m_FolderUnlockObj})
        *part = nullptr;
}

// --- Events

Ptr<QuestEventLayoutRes> QuestEventLayoutRes::Setup(std::vector<std::string> eventTabId,
                                                    std::vector<std::string> eventBannerId) {
    if (HomeUtil::IsErrorPage()) return this;
    m_EventTexId = std::move(eventTabId), m_EventBannerId = std::move(eventBannerId);
    m_EventObj = CreateUI(Path("sub_m_quest_event_top"), eCanvasType::NONE);
    m_EventPreObj = CreateUI(Path("sub_m_quest_event_top_pre"), eCanvasType::NONE);
    for (int32_t i = 0; i < ROWS; ++i)
        m_AdvanceLockPanel.push_back(CreateUI(Path("sub_m_quest_list_pre_lock"), eCanvasType::NONE));
    m_EventPreItemObj = CreateUI(ICON, eCanvasType::NONE);
    m_EventItemObj = CreateUI(ICON, eCanvasType::NONE);
    return this;
}

void QuestEventLayoutRes::ContInit() {
    using Step = MenuQuest2Types::eComStep;
    constexpr const char* ITEM = "sw_temp_res_card_item_00_res_card_item_00";
    m_EventObj->SetInOutLayer("sub_m_quest_event_top_set_m_quest_event_top");
    m_EventObj->SetBtnText(eUiBtnType::Btn01, GameMessage::GetUiMes(ui_QuestTransitionEvent));
    const int32_t step = GetComStepFunc ? GetComStepFunc() : Step::STORY_LOAD_START;
    if (step != Step::IDLE && step != Step::LOAD_END)
        if (auto* button = m_EventObj->GetButton(eUiBtnType::Btn01)) button->ForceOffNoEnable(false);
    m_EventObj->SetAddView(m_EventItemObj, ITEM);
    m_EventPreObj->SetInOutLayer("sub_m_quest_event_top_pre_set_m_quest_event_top");
    m_EventPreObj->SetRaycastTarget("layer", false, "btn");
    m_EventPreObj->SetAddView(m_EventPreItemObj, ITEM);
    EventPreSize = UiScrollCell::SizeOf(m_EventPreObj);
    m_EventObj->SetActive(false), m_EventPreObj->SetActive(false);
    for (auto& panel : m_AdvanceLockPanel) panel->SetActive(false);

    for (auto& id : m_EventTexId) m_EventPanelTex.push_back(ComImageLoad::Picture("res_mtrl_quest_top_" + id + ".png"));
    for (auto& id : m_EventBannerId)
        m_EventBannerTex.push_back(ComImageLoad::Picture("res_banner_event_" + id + ".png"));
}

bool QuestEventLayoutRes::IsResReady() {
    return HomeResBase::IsResReady() && !ComImageLoad::IsAccess(ComImageLoad::PATIENCE);
}

void QuestEventLayoutRes::Destroy() {
    HomeResBase::Destroy();
    m_EventObj = m_EventPreObj = m_EventItemObj = m_EventPreItemObj = nullptr;
    m_AdvanceLockPanel.clear();
}

Ptr<QuestChapterClearRes> QuestChapterClearRes::Setup() {
    if (!HomeUtil::IsErrorPage()) m_UiObject = CreateUI(Path("sub_m_quest_titlebar_open"), eCanvasType::NONE);
    return this;
}
void QuestChapterClearRes::Destroy() {
    HomeResBase::Destroy();
    m_UiObject = nullptr;
}
