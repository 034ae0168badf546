#include "features/dispatch/DispatchDeparture.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"

using On = GameUiObject::eCanvasType;
using Step = DispatchDepartureMenu::eMoveSpineStep_;

namespace {
constexpr int32_t VOICE_ID = 1;
constexpr float FADE = 3.5f, WALK_SEC = 1.2f;
constexpr const char *FROM = "town_haken_01", *TO = "town_haken_02";
constexpr PartRow PARTS[] = {
    {"m_travel/root_m_travel_departure_bg", "root_m_travel_departure_bg_img_m_travel_txt_departure_obi", On::TOP, true},
    {"m_travel/root_m_travel_departure", "root_m_travel_departure_img_m_travel_txt_departure_logo_ef", On::OVER}};
}  // namespace

void DispatchDepartureStack::MenuInsert() { MenuCreate<DispatchDepartureMenu>()->m_Leader = m_Leader; }
DispatchDepartureRes::DispatchDepartureRes() : PartsRes(PARTS) {}
DispatchDepartureMenu::~DispatchDepartureMenu() = default;

void DispatchDepartureMenu::ResInsert() {
    constexpr int32_t CAMERA = 2;
    m_NoBackKey.Block();
    m_Res = ResCreate<DispatchDepartureRes>();
    auto* card = m_Leader > 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(m_Leader) : nullptr;
    if (auto* leader = card ? card->POwnerChara()->GetMasterParam() : nullptr) {
        m_Figure.Load(leader->GetSpineNo(), CAMERA);
        if (leader->GetPerson()) GameSound::Instance()->LoadVoice(leader->GetPerson()->m_VoiceFileName, VOICE_ID);
    }
    MenuHomeBase::ResInsert();
}

DispatchDepartureMenu::Walk DispatchDepartureMenu::At(eMoveSpineStep step, float seconds) {
    constexpr float BEHIND = 10.5f, BEYOND = 15;
    const float fade = std::min(seconds * FADE, 1.0f);
    if (step == Step::IN) return {0, fade, -BEHIND * (1 - fade)};
    if (step == Step::MOVE) return {std::clamp(seconds / WALK_SEC, 0.0f, 1.0f), 1, 0};
    return {1, 1 - fade, BEYOND * fade};
}
bool DispatchDepartureMenu::IsDone(eMoveSpineStep step, float seconds) {
    return step == Step::MOVE ? seconds > WALK_SEC : seconds * FADE >= 1;
}

void DispatchDepartureMenu::Start() {
    if (auto* figure = m_Figure.Chara()) {
        m_Figure.Stand(TO);
        m_To = figure->GetPos();
        m_Figure.Stand(FROM);
        m_From = figure->GetPos();
        figure->SetAnimeName("10_atk", false, GameUiSpine::eSpineAnimType::BATTLE, "20_ang");
        figure->SetNextAnimeName("00_wait", true, GameUiSpine::eSpineAnimType::MENU, "00_nml");
        figure->SetAlpha(0);
    }
    m_Res->Move("s_00", "e_00");
    GameSound::Instance()->PlaySeSys(eSeSys::PENDAR_HAKEN_GO);
    GameSound::Instance()->PlayVoice(eVoice::TALK_HAKEN_ST, VOICE_ID);
    m_MoveSpineStep = Step::IN;
}

void DispatchDepartureMenu::ContMain() {
    if (m_MoveSpineStep == Step::END || !m_Res || !m_Res->IsReady()) return;
    if (m_MoveSpineStep == Step::LOAD) {
        if (!m_Figure.Chara() || m_Figure.IsReady(FROM)) Start();
        return;
    }
    m_Sec += GameUpdate::GetFrameSec();
    if (auto* figure = m_Figure.Chara()) {
        const Walk walk = At(m_MoveSpineStep, m_Sec);
        Vec3 at = Lerp(m_From, m_To, walk.way);
        at.x += walk.ahead;
        figure->SetPos(at);
        figure->SetAlpha(walk.alpha);
        figure->ContMain();
    }
    if (!IsDone(m_MoveSpineStep, m_Sec)) return;
    m_Sec = 0;
    m_MoveSpineStep = static_cast<eMoveSpineStep>(m_MoveSpineStep + 1);
    if (m_MoveSpineStep == Step::END) MenuMan::MenuStackPop();
}
void DispatchDepartureMenu::ContRelease() {
    m_NoBackKey.Clear();
    m_Figure.Release();
    if (auto* sound = GameSound::Instance()) sound->UnloadVoiceFile(VOICE_ID);
}
