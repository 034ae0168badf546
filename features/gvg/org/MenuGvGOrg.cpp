#include "features/gvg/org/MenuGvGOrg.h"

#include <algorithm>
#include <cmath>

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerGvGCorps.h"
#include "engine/base/Number.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/status/StatusWindows.h"
#include "framework/screen/MenuButton.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardGageLayout.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HeaderAndBar.h"

using Layer = GameUiObject::eCanvasType;
using At = GameUiObject::AnchorPosition;
using Btn = eUiBtnType_;

namespace {
constexpr const char* PAGE_VIEWS[] = {"sw_anim_m_gvg_top_unit_set_m_gvg_top_unit_panel_00",
                                      "sw_anim_m_gvg_top_unit_set_m_gvg_top_unit_panel_01"};
constexpr int32_t SIDE = OwnerGvGCorps::CORPS_UNIT_MAX_PER_TYPE, SECOND = 30;
std::string PlaceView(int32_t place) {
    return "root_m_gvg_top_unit_ol3_m_gvg_top_unit_status3_" + ToTextPadded(place, 2);
}
}  // namespace

// --- The way in

MenuGvGOrgStack::MenuGvGOrgStack(int32_t mode, bool aiBattleResult) : m_Mode(mode) {
    MenuGvGOrgTypes::m_gvgCombatLock = false;
    m_GvGAiBattleResult = aiBattleResult;
}
void MenuGvGOrgStack::ComInsert() {
    if (m_Mode == eMode::GVG) ComCreate<MenuGvGOrgCom>();
}
void MenuGvGOrgStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::GVG_ORG);
    MenuCreate<MenuUiStatusUnit>();
    MenuCreate<MenuBaseUiStatusEquip>();
    MenuCreate<MenuUiStatusItem>();
    MenuCreate<MenuUiResultEquipReleasePotentail>();
    auto menu = MenuCreate<MenuGvGOrg>();
    menu->SetMode(m_Mode);
}

// --- Its layouts

namespace {
constexpr auto PARTS = [] {
    constexpr size_t PAGES = MenuGvGOrgRes::DISP_CORPS_MAX, PANELS = PAGES * MenuGvGOrgRes::CHARA_PANEL_MAX;
    std::array<PartRow, MenuGvGOrgRes::PANEL + PANELS> rows{};
    rows[MenuGvGOrgRes::BG] = {"res_bg/root_res_bg_0000000", nullptr, Layer::BOTTOM, false, At::CENTER_CENTER};
    rows[MenuGvGOrgRes::ROOT] = {"m_gvg_top/root_m_gvg_top_unit_bg", "root_m_gvg_top_unit_bg_set_m_gvg_top_unit_bg",
                                 Layer::UI, false, At::CENTER_CENTER};
    for (size_t i = MenuGvGOrgRes::PAGE; i < rows.size(); ++i)
        rows[i] = {
            i < MenuGvGOrgRes::PANEL ? "m_gvg_top/sub_m_gvg_top_unit_panel" : "m_gvg_top/sub_m_gvg_top_unit_status3",
            nullptr, Layer::NONE, false, At::CENTER_CENTER};
    return rows;
}();
}  // namespace

MenuGvGOrgRes::MenuGvGOrgRes() : PartsRes(PARTS) {}
void MenuGvGOrgRes::ContLoad() {
    PartsRes::ContLoad();
    while (std::ssize(m_Gages) < DISP_CORPS_MAX * CHARA_PANEL_MAX) {
        m_Gages.push_back(New<CardGageLayout>());
        m_Gages.back()->SetLayout();
    }
}
bool MenuGvGOrgRes::IsResReady() { return PartsRes::IsResReady() && AllReady(m_Gages); }
void MenuGvGOrgRes::Destroy() {
    PartsRes::Destroy();
    UtilGame::SafeReleaseArray(m_Gages);
}

// --- Life

void MenuGvGOrg::ResInsert() {
    m_Res = ResCreate<MenuGvGOrgRes>();
    MenuHomeBase::ResInsert();
}
void MenuGvGOrg::FormInsert() {
    const bool tested = MenuGvGOrgStack::m_GvGAiBattleResult || std::exchange(GameBattle::m_GvGAIBattleRetire, false);
    m_SelectCorpsNo = tested ? std::clamp(GameUser::m_GvGAIBattleCorpsNo, 0, OwnerGvGCorps::CORPS_LIST_MAX - 1)
                             : GameUser::GvGCorps().ActiveDataNo();
    SetUp();
    TakeHeader();
    GameSound::Instance()->PlayBgm(eBgm::UNIT_ENHANCE);
}
bool MenuGvGOrg::MayLeave() {
    bool ready = true;
    ForPanels([&](GvGOrgPanel& panel) { ready &= panel.IsReadySpine(); });
    return ready;
}
void MenuGvGOrg::ContRelease() {
    if (!m_Res) return;
    m_Res = nullptr;
    m_HeaderBack.Clear();
}
void MenuGvGOrg::SetActive(bool active) {
    if (m_Res && m_Res->IsThere() && m_In) m_Res->SetTouch(active);
    MenuHomeBase::SetActive(active);
}

void MenuGvGOrg::SetUp() {
    auto& root = Ui(ePart::ROOT);
    m_MenuButton->AddButton(&root, {}, Late(this, &MenuGvGOrg::Pressed), {});
    for (auto [type, text] : {std::pair{Btn::Btn02, 254},
                              {Btn::Btn01, 255},
                              {Btn::Btn00, 256},
                              {Btn::Btn05, 257},
                              {Btn::Btn10, 454},
                              {Btn::Btn06, 605},
                              {Btn::Btn14, 606},
                              {Btn::Btn13, 2}})
        root.SetBtnText(type, UiMes(text));
    for (auto type : {Btn::Btn01, Btn::Btn07, Btn::Btn08})
        if (auto* button = root.GetButton(type)) button->SetOnClickSeReq(eSeSys::WINDOW_CHANGE);
    for (auto type : {Btn::Btn13, Btn::Btn14}) root.SetButtonVisible(type, false);
    root.SetText(1, ComMes(common_ComprehensionFightingPower_2));
    root.SetText(3, ComMes(common_CostLimit));
    for (int32_t page = 0; page < MenuGvGOrgRes::DISP_CORPS_MAX; ++page) SetUpPage(page);
    // In the tutorial he only looks.
    if (GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG011))
        root.SetButtonEnableTouch(Btn::Btn00, false);
    ShowTabs();
    ShowCorps();
    CountUp();
    ShowPage(1, false);
}

void MenuGvGOrg::SetUpPage(int32_t no) {
    using Slot = RenderTextureMan::TYPE;
    constexpr int32_t PANELS = MenuGvGOrgRes::CHARA_PANEL_MAX;
    auto& page = (*m_Res)[size_t(ePart::PAGE + no)];
    Ui(ePart::ROOT).SetAddView(&page, PAGE_VIEWS[no]);
    m_MenuButton->AddButton(&page, {}, Late(this, &MenuGvGOrg::Pressed), {});
    for (auto type : {Btn::Btn20, Btn::Btn21}) {
        page.SetBtnText(type, UiMes(ui_StoryUnitEditBtn002));
        if (GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG011))
            page.SetButtonEnableTouch(type, false);
    }
    for (int32_t place = 0; place < PANELS; ++place) {
        const int32_t i = no * PANELS + place;
        auto& panel = (*m_Res)[size_t(ePart::PANEL + i)];
        page.SetAddView(&panel, PlaceView(place));
        auto form = FormCreate<GvGOrgPanel>();
        form->m_GetCorps = [this] { return &Corps(); };
        form->SetChangeCharaNoReqFunc = Late(this, [this](int32_t at) {
            if (!Refused(false)) OpenList(at < SIDE ? eCorpType::ATTACK : eCorpType::DEFENCE, at);
        });
        form->Setup(&panel, m_Res->m_Gages[size_t(i)], place, static_cast<Slot>(Slot::EDIT_GVG_PARTY_CARD_AT00 + i));
        form->SetDrag(!m_gvgCombatLock);
        m_Pages[no].push_back(form);
    }
}
void MenuGvGOrg::ForPanels(const std::function<void(GvGOrgPanel&)>& act) const {
    for (auto& page : m_Pages)
        for (auto& panel : page) act(*panel);
}
void MenuGvGOrg::ShowPage(int32_t page, bool shown) {
    (*m_Res)[size_t(ePart::PAGE + page)].SetActive(shown);
    for (auto& panel : m_Pages[page]) panel->SetDispActive(shown);
}

void MenuGvGOrg::StartAnime(bool in) {
    if (!m_Res || !m_Res->IsThere()) return;
    m_Res->Move(in ? "s_00" : "s_02", in ? "e_00" : "e_02");
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(in);
}
void MenuGvGOrg::SetShown(bool shown) {
    for (auto part : {ePart::BG, ePart::ROOT}) Ui(part).SetActive(shown);
}

// --- The deck

GvGCorps& MenuGvGOrg::Corps() const { return *GameUser::GvGCorps().GetCorps(m_SelectCorpsNo); }
bool MenuGvGOrg::HasLeaders() const { return Shown()[0]->DbId() > 0 && Shown()[SIDE]->DbId() > 0; }
void MenuGvGOrg::ShowCorps() {
    for (auto& panel : Shown()) panel->SetCorpsData();
    Ui(ePart::ROOT).SetText(0, Corps().CorpsName());
    Ui(ePart::ROOT).SetText(4, GameUser::m_MaxBP);
    ShowLeaderSkills();
    ShowPowers();
}
void MenuGvGOrg::ShowLeaderSkills() {
    for (auto [text, side] : {std::pair{10, eCorpType::ATTACK}, {20, eCorpType::DEFENCE}}) {
        auto* leader = GameUser::GetOwnerCharaFromDbIdOrNull(Corps().GetLeaderCharaId(side));
        std::string words;
        if (leader) {
            const auto& skill = leader->GetSkillDataList()[GameCardDataAdapter::SkillKind::LEADERSKILL];
            if (!skill.Name().empty()) words = skill.Name() + "：" + skill.ContentText();
        }
        Page().SetText(text, words);
    }
}
void MenuGvGOrg::ShowTabs() {
    for (int32_t no = 0; no < OwnerGvGCorps::CORPS_LIST_MAX; ++no)
        Ui(ePart::ROOT)
            .SetTextureSlice(std::string("img_m_gvg_top_tab_base_") + static_cast<char>('a' + no),
                             no == m_SelectCorpsNo ? "img_m_unit_tab_base_01" : "img_m_unit_tab_base_00");
    const bool active = GameUser::GvGCorps().ActiveDataNo() == m_SelectCorpsNo;
    Ui(ePart::ROOT).SetButtonVisible(Btn::Btn11, active);
    Ui(ePart::ROOT).SetButtonVisible(Btn::Btn12, !active);
}

// The powers count up to what they are within a second.
void MenuGvGOrg::CountUp() {
    m_Frames = 0;
    ShowPowers();
}
void MenuGvGOrg::ContCountUp() {
    if (m_Frames >= SECOND) return;
    ++m_Frames;
    ShowPowers();
}
void MenuGvGOrg::ShowPowers() {
    int32_t sum = 0, text = 11;
    for (auto side : {eCorpType::ATTACK, eCorpType::DEFENCE}) {
        const int32_t power = Corps().GetTotalBattlePower(side) * m_Frames / SECOND;
        sum += power;
        Page().SetTextBestFit(text, true, 32, 26);
        Page().SetText(text, ComMes(common_WarningTextColor2, {UtilGame::GetNumberMsgComma(power)}));
        Page().SetText(text + 1, Corps().GetTotalCost(side));
        text += 10;
    }
    const std::string number = UtilGame::GetNumberMsgComma(sum);
    const int32_t size = number.size() < 9 ? 26 : number.size() == 9 ? 21 : 19;
    Ui(ePart::ROOT).SetText(2, ComMes(common_WarningTextColor2, {ComMes(common_TextSizeMsg, {size, number})}));
}

// The next deck comes in on the right page, the one before on the left.
void MenuGvGOrg::Turn(int32_t add) {
    constexpr int32_t ALL = OwnerGvGCorps::CORPS_LIST_MAX;
    if (m_Step != IDLE || !AllReady(m_Pages[0]) || !AllReady(m_Pages[1])) return;
    m_Step = TURN;
    const int32_t from = add > 0 ? 0 : 1;
    if (m_DispCorpsNo != from) {  // the old one leaves from the other page
        m_DispCorpsNo = from;
        m_Frames = SECOND;
        ShowCorps();
        ShowPage(from, true);
    }
    m_DispCorpsNo = 1 - from;
    m_SelectCorpsNo = (m_SelectCorpsNo + add + ALL) % ALL;
    ShowPage(m_DispCorpsNo, true);
    ShowTabs();
    m_Frames = 0;
    ShowCorps();
    ForPanels([](GvGOrgPanel& panel) { panel.SetActive(false); });
    Ui(ePart::ROOT).SetSibilingLayerAnime(PAGE_VIEWS[0], add > 0 ? "s_00" : "e_00", add > 0 ? "e_00" : "s_00", false);
}
void MenuGvGOrg::EndTurn() {
    if (Ui(ePart::ROOT).ChkLayerAnimePlaying(PAGE_VIEWS[0])) return;
    ShowPage(1 - m_DispCorpsNo, false);
    ForPanels([this](GvGOrgPanel& panel) { panel.SetActive(m_CopyFrom < 0); });
    m_Step = IDLE;
}

// --- Each frame

void MenuGvGOrg::ContMain() {
    if (!m_Res || Shown().empty() || m_Step == FINISH) return;
    if (m_Step == LOAD) {
        if (!SceneHome::IsSeen()) return;
        m_Step = IDLE;
        m_In = true;
        StartAnime(true);
        if (m_gvgCombatLock)
            return Ask({.text = ComMes(common_GvGOrgLockErrorMsg001), .buttons = eAsk::OK}, this,
                       [this](eUiBtnType) { TellTestFight(); });
        return TellTestFight();
    }
    if (m_Step == TURN || m_Step == IDLE) ContCountUp();
    ContButtons();
    if (m_Step == TURN) return EndTurn();
    if (m_Step != IDLE) return;
    ContTutorial();
    const auto* status = MenuUiStatusUnit::Instance();
    if (const bool open = status && status->IsOpen(); open != m_StatusOpen) {
        m_StatusOpen = open;
        SetShown(!open);
        if (!open) ShowCorps(), ShowPowers();
    }
    if (!m_StatusOpen) ContPull();
}

// --- Pulling a panel aside: it changes places with the one of its side that it comes near

float MenuGvGOrg::PlaceX(int32_t place) const {
    float x = 0, y = 0;
    Page().GetLayerPos(x, y, PlaceView(place));
    return x;
}
void MenuGvGOrg::ContPull() {
    auto& panels = Shown();
    for (size_t at = 0; at < panels.size(); ++at) {
        GvGOrgPanel& panel = *panels[at];
        if (panel.m_touchMoveFlg && panel.m_touch) {
            if (m_Pulled < 0) {
                m_Pulled = static_cast<int32_t>(at);
                m_Before = Corps().m_CharaDbId;
                panel.m_UiObj->Root()->Parent()->SetLastSibling();
                Ui(ePart::ROOT).SetRaycastTargetTempOff();
                m_BarsOff.Set(true);
            }
            const size_t first = at / SIDE * SIDE;
            const float half = std::abs(PlaceX(0) - PlaceX(1)) / 2,
                        x = PlaceX(panel.m_PanelIndex) + panel.GetPanelPosition().x - panel.m_InitPosition.x;
            for (size_t to = first; to < first + SIDE; ++to) {
                const bool leader = at == first || to == first;  // never stands empty
                if (to == at || std::abs(PlaceX(static_cast<int32_t>(to)) - x) >= half ||
                    (leader && (panel.DbId() < 1 || panels[to]->DbId() < 1)))
                    continue;
                ChangePlaces(at, to);
                break;
            }
            return;
        }
        if (!panel.m_AttachFlg) continue;
        panel.SetPanelSize(1);
        panel.ResetPanelLoacalPostion();
        panel.m_AttachFlg = panel.m_touchMoveFlg = false;
        if (m_Pulled >= 0) Ui(ePart::ROOT).SetRaycastTargetTempRecover();
        m_BarsOff.Set(false);
        if (std::exchange(m_Pulled, -1) < 0 || m_Before == Corps().m_CharaDbId) return;
        for (auto& one : panels) one->SetCorpsData();
        ShowLeaderSkills();
        return Save();
    }
}

// The panels keep what they hang on and learn a new place; the other one glides there.
void MenuGvGOrg::ChangePlaces(size_t held, size_t other) {
    constexpr int32_t GLIDE_FRAMES = 5;
    auto& panels = Shown();
    GvGOrgPanel &one = *panels[held], &two = *panels[other];
    const Vec3 way{PlaceX(two.m_PanelIndex) - PlaceX(one.m_PanelIndex), 0, 0};
    one.m_InitPosition = one.m_InitPosition + way;
    two.m_InitPosition = two.m_InitPosition - way;
    two.SetAutoMovePanel(way * -1, GLIDE_FRAMES);
    std::swap(one.m_PanelIndex, two.m_PanelIndex);
    std::swap(one.m_NowPanelIndex, two.m_NowPanelIndex);
    std::swap(panels[held], panels[other]);
    auto& ids = Corps().m_CharaDbId;
    std::swap(ids[held], ids[other]);
    Corps().UpdateEvaluate();
    GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN);
}
