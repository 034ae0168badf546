/*
 * Builds the screen of a story scene and drives it frame by frame. The menu loads the fixed
 * layouts and makes the main form, which waits for them, passes them to the play object and takes
 * it through loading, script and finish. Meanwhile the menu gives new backlog lines and screen
 * effects a layout and a form. Titles, choices and items are loaded late, once the script is
 * running. GameEventScriptMain holds the current step, which the form reads and asks to change.
 */
#include "story/GameEventScriptMenu.h"

#include <algorithm>

#include "engine/canvas/CanvasRect.h"
#include "engine/scene/SceneObject.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "story/GameEventScriptMain.h"
#include "story/GameEventScriptPlay.h"
#include "ui/UiMenuBase.h"

using eResourc = GameUiEventScriptMain::eResourc;
using eAsyncRes = GameUiEventScriptMain::eAsyncRes;
using eContStep = GameEventScriptMain::eContStep;

namespace {
struct SceneLayout {
    const char* path;
    int32_t num;
    GameUiObject::AnchorPosition anchor;
};
using Anchor = GameUiObject::AnchorPosition;
// Rows are looked up by eResourc, so their order has to follow that enum. The check below compares
// the counts alone: with two rows swapped it would still build, and give wrong layouts.
constexpr SceneLayout LAYOUTS[] = {{"Layout/adv/root_adv_br_layout_root", 1, Anchor::RIGHT_BOTTOM},
                                   {"Layout/adv/root_adv_br2_layout_root", 1, Anchor::RIGHT_BOTTOM},
                                   {"Layout/adv/root_adv_bc_layout_root", 1, Anchor::CENTER_BOTTOM},
                                   {"Layout/adv/root_adv_cc2_layout_root", 1, Anchor::CENTER_CENTER},
                                   {"Layout/adv/root_adv_cc_layout_root", 1, Anchor::CENTER_CENTER},
                                   {"Layout/adv/root_adv_tr_layout_root", 1, Anchor::RIGHT_TOP},
                                   {"Layout/adv/root_adv_fast_bc_layout_root", 1, Anchor::CENTER_BOTTOM},
                                   {"Layout/adv/root_adv_bg_layout_root", 1, Anchor::CENTER_CENTER},
                                   {"Layout/adv/root_adv_log_layout_root", 1, Anchor::CENTER_CENTER},
                                   {"Layout/adv/sub_adv_bg_layout_root", 5, Anchor::CENTER_BOTTOM},
                                   {"Layout/adv/sub_adv_bg_l_layout_root", 1, Anchor::CENTER_BOTTOM},
                                   {"Layout/res_bg/root_res_bg_0000001_layout_root", 5, Anchor::CENTER_BOTTOM},
                                   {"Layout/res_bg/root_res_bg_0000001_layout_root", 1, Anchor::CENTER_BOTTOM},
                                   {"Layout/adv/root_adv2_layout_root", 1, Anchor::CENTER_CENTER},
                                   {"Layout/adv/root_adv_bg2_layout_root", 1, Anchor::CENTER_CENTER},
                                   {"Layout/adv/sub_adv_ch_ef_layout_root", 2, Anchor::CENTER_CENTER},
                                   {"Layout/adv/root_adv_cutin_layout_root", 1, Anchor::CENTER_BOTTOM},
                                   {"Layout/adv/root_adv_cutin_scr_layout_root", 1, Anchor::CENTER_CENTER}};
static_assert(std::size(LAYOUTS) == eResourc::NUM);

// Screen effects by number.
struct EffectLayout {
    // The middle of a path: rain_01 becomes Layout/adv/root_adv_ef_rain_01_layout_root.
    const char* name;
    bool loop;
};
// Same order as m_EffectAnimType, as an effect's type picks the row: 7 is EF_SNOW there and snow
// here.
constexpr EffectLayout EFFECTS[] = {
    {"lenz", true},      {"lenz_dirt", true},  {"", false},          {"glass_01", false},  {"glass_02", false},
    {"rain_01", true},   {"rain_02", true},    {"snow", true},       {"smoke_01", true},   {"smoke_02", true},
    {"smoke_03", true},  {"splash_01", false}, {"splash_02", false}, {"splash_03", false}, {"thund_01", false},
    {"thund_02", false}, {"focus", false}};

constexpr float LOG_ROW_WIDTH = 1058, LOG_ROW_HEIGHT = 186;
}  // namespace

// --- Late layouts

int32_t GameEventScriptResourceLoad::LayoutLoadRequestAdd(const std::string& path) {
    // Both lists grow together, so one index fits both; null marks a layout that isn't there yet.
    // The first request gives 0.
    m_RequestList.push_back(path);
    m_LayoutRequestList.push_back(nullptr);
    return static_cast<int32_t>(m_RequestList.size()) - 1;
}
void GameEventScriptResourceLoad::LayoutLoadStart() {
    for (size_t i = 0; i < m_RequestList.size(); ++i)
        if (!m_LayoutRequestList[i])
            m_LayoutRequestList[i] = GameUiObject::Create(m_RequestList[i], GameUiObject::eCanvasType::NONE);
}
// Returns before the layout exists: GetUiObject() gives null for this index until the task has
// gone on in a later frame.
int32_t GameEventScriptResourceLoad::LayoutLoadRequest(const std::string& path) {
    int32_t index = LayoutLoadRequestAdd(path);
    StartTask(LayoutLoad(path, index));
    return index;
}
// path is taken by value because the task goes on after the caller has returned, when a reference
// could be dead. The index stays right if the list grows during the wait; an iterator might not.
Task GameEventScriptResourceLoad::LayoutLoad(std::string path, int32_t index) {
    co_await NextFrame();
    m_LayoutRequestList[static_cast<size_t>(index)] = GameUiObject::Create(path, GameUiObject::eCanvasType::NONE);
}
// Tells that the objects exist, not that their layouts are set up; ChkInitLayout() is asked for
// that. With no requests it is true.
bool GameEventScriptResourceLoad::IsLoaded() const {
    return std::ranges::all_of(m_LayoutRequestList, [](auto& object) { return object != nullptr; });
}
GameUiObject* GameEventScriptResourceLoad::GetUiObject(int32_t index) const {
    return index >= 0 && index < static_cast<int32_t>(m_LayoutRequestList.size()) ? m_LayoutRequestList[index]
                                                                                  : nullptr;
}

// --- The main form

GameEventScriptFormBase::GameEventScriptFormBase() { JobAdd(&GameEventScriptFormBase::JobExec); }

// The infos are copies but share their element lists with the menu's. GameEventScriptMain has to
// exist by now, since its play object is taken here.
Ptr<GameEventScriptFormBase> GameEventScriptFormBase::Setup(std::vector<GameEventScriptResInfo> resources) {
    m_ResArray = std::move(resources);
    m_Play = GameEventScriptMain::Instance()->Play();
    m_Mode = MODE::INIT;
    return this;
}
void GameEventScriptFormBase::Setup(int32_t key, GameEventScriptResBase* res) { m_Play->SetAsyncRes(key, res); }

bool GameEventScriptFormBase::IsInit() const {
    return std::ranges::all_of(m_ResArray, [](const GameEventScriptResInfo& info) {
        return std::ranges::all_of(info.ResList(), [](auto& res) { return res->IsReady(); });
    });
}

// The form waits in INIT, runs in UPDATE and rests in IDLE. MainUpdate() first runs one call after
// the hand-over, as each call takes one branch.
void GameEventScriptFormBase::JobExec() {
    if (m_Mode == MODE::INIT && m_Play && IsInit()) {
        m_Play->SetResArray(m_ResArray);
        m_Mode = MODE::UPDATE;
    } else if (m_Mode == MODE::UPDATE && !MainUpdate()) {
        m_Mode = MODE::IDLE;
    }
}

bool GameEventScriptFormBase::MainUpdate() {
    auto* main = GameEventScriptMain::Instance();
    switch (main->Step()) {
        case eContStep::CONT_LOAD_WAIT:
            // 0 means still loading, a positive result starts the script, and a negative one goes
            // straight to the finish, so that the story still ends and its caller is released.
            if (int32_t result = m_Play->ContLoadMain())
                main->SetContStepReq(result > 0 ? eContStep::CONT_SCRIPT_MAIN : eContStep::CONT_FINISH);
            return true;
        case eContStep::CONT_SCRIPT_MAIN:
            if (m_Play->ContUpdate()) main->SetContStepReq(eContStep::CONT_FINISH);
            return true;
        // ContFinish() comes before SetEnded(), which clears EventPlayFg and lets waiting callers
        // go on.
        case eContStep::CONT_FINISH:
            m_Play->ContFinish();
            main->SetEnded();
            return false;
        default:
            return true;
    }
}
std::vector<Ptr<GameEventScriptLogInfo>>& GameEventScriptFormBase::GetLogList() { return m_Play->GetLogList(); }
std::vector<Ptr<GameEventScriptEffectInfo>>& GameEventScriptFormBase::GetEffList() { return m_Play->GetEffList(); }

// --- Backlog and screen effects

GameEventScriptFormLog::GameEventScriptFormLog() { JobAdd(&GameEventScriptFormLog::JobExec); }
Ptr<GameEventScriptFormLog> GameEventScriptFormLog::Setup(GameEventScriptLogInfo* log) {
    m_Log = log;
    m_Mode = MODE::INIT;
    return this;
}
void GameEventScriptFormLog::JobExec() {
    if (m_Mode == MODE::INIT && IsInit()) m_Mode = MODE::UPDATE;
}
// Does more than test: once the line's layout is ready it adds the row to the scroll view and
// fills it in. If the window or its scroll view is missing it still gives true, so the row isn't
// tried again each frame.
bool GameEventScriptFormLog::IsInit() {
    if (!m_Log || !m_Log->m_ResInfo.IsReady()) return false;
    GameUiObject *row = m_Log->m_ResInfo.Object(), *window = m_Log->Parent();
    if (row && row->Root() && window && window->UiBase() && window->UiBase()->ScrollSp()) {
        auto* scroll = window->UiBase()->ScrollSp();
        scroll->AddViewV(row->Root(), LOG_ROW_WIDTH, LOG_ROW_HEIGHT);
        scroll->EndAddView();
        row->SetRaycastTargetOffOtherButton();
        row->SetText(0, m_Log->Name());
        row->SetText(1, m_Log->Text());
        row->SetLayerDisp("sub_adv_log_img_adv_win_name", !m_Log->Name().empty());
    }
    return true;
}

GameEventScriptFormEffect::GameEventScriptFormEffect() { JobAdd(&GameEventScriptFormEffect::JobExec); }
Ptr<GameEventScriptFormEffect> GameEventScriptFormEffect::Setup(GameEventScriptEffectInfo* info) {
    m_Info = info;
    m_Mode = MODE::INIT;
    return this;
}
void GameEventScriptFormEffect::JobExec() {
    if (m_Mode != MODE::INIT || !IsInit()) return;
    Start();
    m_Mode = MODE::UPDATE;
}
// Places the effect once its layout is ready; false means it is still loading. Without an object
// or a parent there is nothing to place, and true ends the waiting.
bool GameEventScriptFormEffect::IsInit() {
    static constexpr const char* HOSTS[] = {"adv_ef_2_02", "adv_ef_2_01", "adv_ef_1_02", "adv_ef_1_01"};
    if (!m_Info || !m_Info->m_ResInfo.IsReady()) return false;
    GameUiObject *effect = m_Info->m_ResInfo.Object(), *parent = m_Info->Parent();
    if (!effect || !effect->Root() || !parent) return true;
    int32_t depth = m_Info->Depth();
    // A negative depth goes to the background, 0 to 3 to the host of that index, and 4 or more to
    // the first host. So 2 gives adv_ef_1_02 and 9 gives adv_ef_2_02.
    bool onBackground = depth < 0;
    parent->SetAddLayout(onBackground ? "img_adv_bg_dummy" : HOSTS[depth < 4 ? depth : 0], effect);
    effect->Root()->SetLocalPosition({0, 0, 0});
    // On the background the position from the script is ignored and the effect sits at zero.
    if (auto* rect = effect->Root()->GetRect())
        rect->SetAnchoredPosition(onBackground ? Vec2() : Vec2(m_Info->pos_x(), m_Info->pos_y()));
    effect->SetRaycastTargetOffOtherButton();
    return true;
}
void GameEventScriptFormEffect::Start() {
    GameUiObject* effect = m_Info ? m_Info->m_ResInfo.Object() : nullptr;
    if (!effect) return;
    effect->SetActive(true);
    for (const std::string& name : m_Info->m_AnimName)
        effect->SetSibilingLayerAnime(name, "s_00", "e_00", m_Info->m_ResInfo.Loop());
}
// Hides the effect but keeps its element, so Start() can show it again.
void GameEventScriptFormEffect::Stop() {
    if (GameUiObject* effect = m_Info ? m_Info->m_ResInfo.Object() : nullptr) effect->SetActive(false);
}

// --- Menu and stack

GameEventScriptMenu::GameEventScriptMenu() {
    for (const SceneLayout& layout : LAYOUTS) {
        m_ResourceArray.emplace_back(layout.path, layout.num);
        m_ResourceAnchor.push_back(layout.anchor);
    }
    for (const EffectLayout& effect : EFFECTS) {
        bool any = *effect.name;
        // A row without a name still gets an info, with a count of 0, so that an effect's type
        // stays its index.
        m_EffResArray.emplace_back(any ? std::string("Layout/adv/root_adv_ef_") + effect.name + "_layout_root" : "",
                                   any ? 1 : 0, effect.loop);
    }
}

// Makes as many elements as each row of LAYOUTS asks for, 27 in all. Effects are left out;
// UpdateEffect() loads those when they turn up in the list.
void GameEventScriptMenu::ResInsert() {
    for (size_t i = 0; i < m_ResourceArray.size(); ++i)
        for (int32_t n = 0; n < m_ResourceArray[i].Num(); ++n)
            m_ResourceArray[i].ResList().push_back(
                ResCreate<GameEventScriptResBase>()->Setup(m_ResourceArray[i].Path(), m_ResourceAnchor[i]));
}

void GameEventScriptMenu::FormInsert() {
    JobAdd(&GameEventScriptMenu::JobExec);
    GameUiObject* cockpit = m_ResourceArray[eResourc::LAYOUT_PATH_COCKPIT_CC].Object();
    // The late loader is attached to the cockpit's root. LoadAsyncInit() does nothing while there
    // is no loader.
    if (cockpit && cockpit->Root()) ResourceLoadScript = cockpit->Root()->Add<GameEventScriptResourceLoad>();
    m_UpdateLoadAsync = &GameEventScriptMenu::LoadAsyncInit;
    GameEventScriptForm = FormCreate<GameEventScriptFormBase>()->Setup(m_ResourceArray);
}

void GameEventScriptMenu::JobExec() {
    if (GameEventScriptForm->IsEnd()) {
        m_IsFinish = true;
        return JobDestroy();
    }
    // Walks copies of the lists, so an entry added or removed during the pass can't upset the
    // loop.
    for (auto& log : std::vector(GameEventScriptForm->GetLogList())) UpdateLog(*log);
    for (auto& effect : std::vector(GameEventScriptForm->GetEffList())) UpdateEffect(*effect);
    if (m_UpdateLoadAsync) (this->*m_UpdateLoadAsync)();
}

// Called each frame, but each part runs once per line: first the layout is asked for, then, when
// it is ready, the form is made. In IDLE nothing is left to do.
void GameEventScriptMenu::UpdateLog(GameEventScriptLogInfo& log) {
    using Phase = GameEventScriptInfoBase::eResPhase;
    if (log.ResPhase() == Phase::INIT) {
        log.m_ResInfo = GameEventScriptResInfo(m_Sub_LogResPath, 1);
        log.m_ResInfo.ResList().push_back(ResCreate<GameEventScriptResBase>()->Setup(m_Sub_LogResPath));
        log.SetResPhase(Phase::WAIT);
    } else if (log.ResPhase() == Phase::WAIT && log.m_ResInfo.IsReady()) {
        log.m_Form = FormCreate<GameEventScriptFormLog>()->Setup(&log);
        log.SetResPhase(Phase::IDLE);
    }
}

void GameEventScriptMenu::UpdateEffect(GameEventScriptEffectInfo& effect) {
    using Phase = GameEventScriptInfoBase::eResPhase;
    if (effect.ResPhase() == Phase::INIT) {
        if (effect.Type() < 0 || effect.Type() >= static_cast<int32_t>(m_EffResArray.size())) return;
        // The copy shares its list with the menu's own info, so NewResList() has to come before
        // push_back(). Two rain effects at once then have an element each.
        effect.m_ResInfo = m_EffResArray[effect.Type()];
        effect.m_ResInfo.NewResList();  // one of an ended scene part would be handed out again
        effect.m_AnimName = GameEventScriptDefine::m_EffectAnimName[effect.Type()];
        effect.m_Loop = effect.m_ResInfo.Loop();
        effect.m_ResInfo.ResList().push_back(ResCreate<GameEventScriptResBase>()->Setup(effect.m_ResInfo.Path()));
        effect.SetResPhase(Phase::WAIT);
    } else if (effect.ResPhase() == Phase::WAIT && effect.m_ResInfo.IsReady()) {
        effect.m_Form = FormCreate<GameEventScriptFormEffect>()->Setup(&effect);
        effect.SetResPhase(Phase::IDLE);
    }
}

// Does nothing until the script runs. The requests are all entered before LayoutLoadStart(), which
// creates what is listed by then. Moving the pointer on at the end keeps this from running twice.
void GameEventScriptMenu::LoadAsyncInit() {
    if (GameEventScriptMain::Instance()->Step() != eContStep::CONT_SCRIPT_MAIN || !ResourceLoadScript) return;
    auto request = [this](int32_t key, const char* path) {
        m_AsyncResourceList[key] = ResourceLoadScript->LayoutLoadRequestAdd(path);
    };
    request(eAsyncRes::ROOT_TITLE, m_Root_TitleResPath);
    request(eAsyncRes::ROOT_SEL, m_Root_SelResPath);
    // The keys share one path, but each gets an index and so an object of its own. The loop needs
    // their values to be consecutive.
    for (int32_t key = eAsyncRes::SUB_SEL_1; key <= eAsyncRes::SUB_SEL_6; ++key) request(key, m_Sub_SelectResPat);
    request(eAsyncRes::SUB_ITEM, m_Sub_ItemResPath);
    ResourceLoadScript->LayoutLoadStart();
    m_UpdateLoadAsync = &GameEventScriptMenu::LoadAsyncWait;
}

// Each late layout is handed to the form as soon as it is set up, so a slow one doesn't hold back
// the others. The holder is made on the first pass and found again on later ones.
void GameEventScriptMenu::LoadAsyncWait() {
    if (!ResourceLoadScript) return;
    for (auto [key, index] : m_AsyncResourceList) {
        Ptr<GameUiObject> object = ResourceLoadScript->GetUiObject(index);
        auto& holder = m_AsyncGameUiObjectList[key];
        if (!holder) holder = ResCreate<GameEventScriptResBase>()->Setup(object);
        // The flag is tested first, so a layout already handed over is passed by without asking it
        // again.
        if (holder->IsAsyncInit() || !object->ChkInitLayout()) continue;
        holder->SetIsAsyncInit(true);
        GameEventScriptForm->Setup(key, holder);
    }
}

void GameEventScriptMenuStack::MenuInsert() {
    MenuCreate<GameEventScriptMenu>();
    m_IsCreate = true;
}
