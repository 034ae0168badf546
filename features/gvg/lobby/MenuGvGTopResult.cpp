#include "features/gvg/lobby/MenuGvGTopResult.h"

#include "data/player/GameUser.h"
#include "features/profile/MenuPlayerStatusStack.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "net/CommandCom.h"
#include "story/GameTuto.h"
#include "ui/home/HeaderAndBar.h"

using Layer = GameUiObject::eCanvasType;
using At = GameUiObject::AnchorPosition;

// --- An earlier battle

MenuGvGTopResultStack::MenuGvGTopResultStack(const TransitionArg* of)
    : m_YMD(of ? of->YMD : 0), m_Round(of ? of->Round : 0) {}
void MenuGvGTopResultStack::ComInsert() {
    using Command = NetDisputeGetDisputeResult;
    auto com = ComCreate<CommandCom<Command>>();
    com->m_Keys = {m_YMD, static_cast<int16_t>(m_Round)};
    com->onSucceeded = Late(this, [this](Command::DecodeData& reply) {
        m_GvGResult.emplace().InitializeFormResult(m_YMD, m_Round, reply);
    });
}
void MenuGvGTopResultStack::MenuInsert() {
    if (!m_GvGResult) return;
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::GVG_TOP);
    CreatePlayerWindows(*this);
    MenuCreate<MenuGvGTopResult>()->SetGvG(std::move(*m_GvGResult), false);
}

// --- The menu

void MenuGvGTopResult::ResInsert() {
    if (m_GvGResult.enemyWinMark == 0 && m_GvGResult.OwnMarks() == 0) m_First = false;  // nothing to count
    m_Res = ResCreate<MenuGvGTopResultRes>();
    m_Res->SetGvG(&m_GvGResult);
    m_BoostRes = ResCreate<BoostDtlRes>();
    MenuHomeBase::ResInsert();
}
void MenuGvGTopResult::FormInsert() {
    auto boost = FormCreate<BoostDtlForm>();
    boost->SetResBase(m_BoostRes);
    auto form = FormCreate<MenuGvGTopResultFormRoot>();
    form->m_Boost = boost;
    form->SetGvG(&m_GvGResult, m_First);
    form->SetResBase(m_Res);
}

// --- Its layouts

namespace {
constexpr PartRow PARTS[] = {
    {"res_bg/root_res_bg_0000001", nullptr, Layer::BOTTOM, false, At::CENTER_CENTER},
    {"m_gvg_top/root_m_gvg_top_02_1_bc", "root_m_gvg_top_02_1_bc_set_m_gvg_top_02_1_bc", Layer::UI, false,
     At::CENTER_BOTTOM},
    {"m_gvg_top/root_m_gvg_top_02_2_bc", "root_m_gvg_top_02_2_bc_set_m_gvg_top_02_1_bc", Layer::UI, false,
     At::CENTER_BOTTOM},
    {"m_gvg_top/root_m_gvg_top_02_1_cc", "root_m_gvg_top_02_1_cc_set_m_gvg_top_02_1_cc", Layer::UI, false,
     At::CENTER_CENTER},
    {"m_gvg_top/root_m_gvg_top_02_2_cc", "root_m_gvg_top_02_2_cc_set_m_gvg_top_time_frm_03", Layer::UI, false,
     At::CENTER_CENTER},
    {"m_gvg_top/root_m_gvg_top_02_3_cc", "root_m_gvg_top_02_3_cc_set_m_gvg_top_time_frm_02", Layer::UI, false,
     At::CENTER_CENTER},
    {"m_gvg_top/root_m_gvg_top_01_tr", "root_m_gvg_top_01_tr_set_m_gvg_top_01_tr", Layer::UI, false, At::RIGHT_TOP},
    {"m_gvg_top/root_m_gvg_top_01_tl", "root_m_gvg_top_01_tl_set_m_gvg_top_01_tl", Layer::UI, false, At::LEFT_TOP},
    {"m_gvg_top/sub_m_gvg_top_win_star_box_m", nullptr, Layer::NONE, false, At::CENTER_CENTER},
    {"m_gvg_top/sub_m_gvg_top_win_star_box_e", nullptr, Layer::NONE, false, At::CENTER_CENTER},
    {"m_gvg_top/sub_m_gvg_top_rwd_frm_l_03", nullptr, Layer::NONE, false, At::CENTER_CENTER}};
}  // namespace

MenuGvGTopResultRes::MenuGvGTopResultRes() : GvGFrontRes(PARTS) {}

void MenuGvGTopResultRes::ContLoad() {
    GvGFrontRes::ContLoad();
    for (auto& side : m_Stars)
        while (std::ssize(side) < STAR_MAX) {
            side.push_back(New<GvGWarStarObject>());
            side.back()->Create();
        }
    for (auto& card : RewardIconList) card.Load(RewardCard::eFrame::SHOWN);
    m_Leaders.Load(m_Result->GuildOwner.mCharaId, m_Result->GuildEnemy.mCharaId);
}
void MenuGvGTopResultRes::ContInit() {
    GvGFrontRes::ContInit();
    LoadPlace(m_Result->gvgEventType, m_Result->gvgBackImageId);
}
bool MenuGvGTopResultRes::IsResReady() {
    return GvGFrontRes::IsResReady() && AllReady(m_Stars[0]) && AllReady(m_Stars[1]) &&
           std::ranges::all_of(RewardIconList, &RewardCard::IsReady);
}
void MenuGvGTopResultRes::Destroy() {
    GvGFrontRes::Destroy();
    for (auto& side : m_Stars) UtilGame::SafeReleaseArray(side);
    for (auto& card : RewardIconList) card.Release();
}
