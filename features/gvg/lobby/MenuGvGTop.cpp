#include "features/gvg/lobby/MenuGvGTop.h"

#include "features/gvg/GvGBtlEventQueue.h"
#include "features/gvg/GvGBtlOfflineCmdManager.h"
#include "features/gvg/GvGBtlOfflineManager.h"
#include "features/gvg/MenuGvGBtlFormErrorHandler.h"
#include "features/gvg/lobby/GvGTopInfo.h"
#include "features/gvg/lobby/MenuGvGTopResult.h"
#include "features/gvg/org/GvGCorpsCom.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "story/GameTuto.h"
#include "ui/home/HeaderAndBar.h"

using State = GvGBtlStateContext;
using Phase = State::eGvGBtlState;
using Layer = GameUiObject::eCanvasType;
using At = GameUiObject::AnchorPosition;

// --- The way in

namespace {
// The tutorials show a day of their own.
bool IsTutorialDay() {
    using Tuto = GameTuto::eTutoDef;
    const GameTuto& tuto = *GameTuto::Instance();
    return tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG011) || tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG012) ||
           tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG013);
}
}  // namespace

void MenuGvGTopStack::ComInsert() {
    State& state = *State::CreateInstance();
    state.Initialize(EnGvGSetType::SetGvG);
    State::m_SoloPlayFlag = false;
    state.m_GvGGetInfoState = State::eGvGGetInfoState::GUILD_INFO_GETTING;
    auto corps = ComCreate<MenuGvGOrgCom>();
    if (!IsTutorialDay()) {
        ComCreate<CommandCom<NetDisputeGetDisputeInfo>>()->onSucceeded = Late(this, &MenuGvGTopStack::InfoArrived);
        return;
    }
    corps->onSucceeded = Late(this, [this] {
        State::m_TutorialFlag = true;
        GvGBtlOfflineManager::CreateInstance();
        GvGBtlOfflineManager::Instance()->SetupDefaultGuild();
        Ready();
    });
}
void MenuGvGTopStack::InfoArrived(const NetDisputeGetDisputeInfo::DecodeData& info) {
    GvGTopDisputeGetDisputeInfoAccess::Apply(info);
    m_GvGHistory.Initialize(info);
    if (info.status == Phase::RESULT) m_GvGResult.emplace().InitializeFormInfo(info);
    Ready();
}
void MenuGvGTopStack::Ready() {
    State::Instance()->SetupUnitInfoList();
    State::Instance()->m_GvGGetInfoState = State::eGvGGetInfoState::GUILD_INFO_GETTED;
    m_isSucces = true;
}

void MenuGvGTopStack::MenuInsert() {
    if (!m_isSucces) return;
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::GVG_TOP);
    CreatePlayerWindows(*this);
    if (m_GvGResult)
        MenuCreate<MenuGvGTopResult>()->SetGvG(std::move(*m_GvGResult), true);
    else
        MenuCreate<MenuGvGTop>()->SetGvGHistory(std::move(m_GvGHistory));
}

// --- The menu

void MenuGvGTop::ResInsert() {
    m_Res = ResCreate<MenuGvGTopRes>();
    if (State::Instance()->GvGBtlState() == Phase::BATTLE) m_BoostRes = ResCreate<BoostDtlRes>();
    MenuHomeBase::ResInsert();
}
void MenuGvGTop::FormInsert() {
    if (auto* answers = GvGBtlOfflineCmdManager::Instance()) answers->Clear();
    if (auto* events = GvGBtlEventQueue::Instance()) events->AllClear();
    MenuGvGBtlFormErrorHandler::Clear();

    if (m_BoostRes) {
        auto boost = FormCreate<BoostDtlForm>();
        boost->SetResBase(m_BoostRes);
        auto battle = FormCreate<MenuGvGTopBattleFormRoot>();
        battle->m_Boost = boost;
        m_FormRoot = battle;
    } else {
        m_FormRoot = FormCreate<MenuGvGTopWaitFormRoot>();
    }
    m_FormRoot->SetGvGHistory(m_GvGHistory);
    m_FormRoot->SetResBase(m_Res);
}

// --- Its layouts

namespace {
#define GVG_CORNERS                                                                                                  \
    {"m_gvg_top/root_m_gvg_top_01_tr", "root_m_gvg_top_01_tr_set_m_gvg_top_01_tr", Layer::UI, false, At::RIGHT_TOP}, \
        {"m_gvg_top/root_m_gvg_top_01_tl", "root_m_gvg_top_01_tl_set_m_gvg_top_01_tl", Layer::UI, false,             \
         At::LEFT_TOP},                                                                                              \
        {"m_gvg_top/sub_m_gvg_top_win_star_box_m", nullptr, Layer::NONE, false, At::CENTER_CENTER}, {                \
        "m_gvg_top/sub_m_gvg_top_win_star_box_e", nullptr, Layer::NONE, false, At::CENTER_CENTER                     \
    }
constexpr PartRow WAIT[] = {{"res_bg/root_res_bg_0000001", nullptr, Layer::BOTTOM, false, At::CENTER_CENTER},
                            {"m_gvg_top/root_m_gvg_top_00_bc", "root_m_gvg_top_00_bc_set_m_gvg_top_00_bc", Layer::UI,
                             false, At::CENTER_BOTTOM},
                            {"m_gvg_top/root_m_gvg_top_00_cc", "root_m_gvg_top_00_cc_set_m_gvg_top_00_cc", Layer::UI,
                             false, At::CENTER_CENTER},
                            GVG_CORNERS,
                            {"m_gvg_top/root_m_gvg_top_00_2_bc", "root_m_gvg_top_00_2_bc_set_m_gvg_top_00_2_bc",
                             Layer::UI, false, At::CENTER_BOTTOM}},
                  BATTLE[] = {{"res_bg/root_res_bg_0000001", nullptr, Layer::BOTTOM, false, At::CENTER_CENTER},
                              {"m_gvg_top/root_m_gvg_top_01_bc", "root_m_gvg_top_01_bc_set_m_gvg_top_01_bc", Layer::UI,
                               false, At::CENTER_BOTTOM},
                              {"m_gvg_top/root_m_gvg_top_01_cc", "root_m_gvg_top_01_cc_set_m_gvg_top_01_cc", Layer::UI,
                               false, At::CENTER_CENTER},
                              GVG_CORNERS,
                              {"ef_particle/root_ef_particle", nullptr, Layer::NONE, false, At::CENTER_CENTER}};
#undef GVG_CORNERS

std::span<const PartRow> RowsOf(int32_t phase) {
    const std::span<const PartRow> wait(WAIT);
    if (phase == Phase::BATTLE) return BATTLE;
    return phase == Phase::TOTALING ? wait : wait.first(wait.size() - 1);
}
}  // namespace

MenuGvGTopRes::MenuGvGTopRes() : GvGFrontRes(RowsOf(State::Instance()->GvGBtlState())) {}

void MenuGvGTopRes::ContLoad() {
    GvGFrontRes::ContLoad();
    State& state = *State::Instance();
    int32_t own = State::m_ExOwnerBossCharaID, enemy = State::m_ExEnemyBossCharaID;
    if (own == -1) own = state.GuildInfoOwner().mCharaId;
    if (enemy == -1) enemy = state.GuildInfoEnemy().mCharaId;
    m_Leaders.Load(own, enemy);
    m_Leaders.m_FromFar = state.GvGBtlState() != Phase::BATTLE;
}
void MenuGvGTopRes::ContInit() {
    GvGFrontRes::ContInit();
    LoadPlace(State::Instance()->gvgEventType, State::Instance()->gvgBackImageId);
}
