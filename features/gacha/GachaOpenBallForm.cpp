#include "features/gacha/GachaOpenBallForm.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/gacha/GachaStage.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardLLayoutForm.h"

using Rare = GachaOpenBallForm::eRareType_;
using Colour = GachaOpenBallForm::eEffectColor_;

namespace {
const std::string HANG = "m_gacha_tama_hang";
// By eRareType: the lantern's picture, the light around it, how long it holds its breath, and how much light there is
// behind the card.
struct Look {
    int32_t ball;
    Color light;
    float wait, rays;
};
const Look LOOKS[] = {
    {0, {0.55f, 0.72f, 1}, 0.05f, 0},   {1, {0.35f, 1, 0.55f}, 0.05f, 0.25f}, {2, {1, 0.4f, 0.3f}, 0.3f, 0.35f},
    {3, {1, 0.78f, 0.3f}, 0.5f, 0.9f},  {5, {0.85f, 0.6f, 1}, 0.9f, 1},       {6, {1, 0.95f, 0.75f}, 1.1f, 1},
    {4, {1, 0.68f, 0.5f}, 0.6f, 0.95f}, {4, {0.9f, 0.65f, 1}, 0.9f, 1},       {6, {1, 0.96f, 0.8f}, 1.1f, 1}};
static_assert(std::size(LOOKS) == Rare::NUM);
}  // namespace

GachaOpenBallForm::eRareType GachaOpenBallForm::NextRare(int32_t shown, int32_t real) {
    const int32_t next = shown == Rare::SR && real == Rare::UR ? Rare::VEZ : shown + 1;
    if (real == Rare::SSR_2 && next == Rare::SSR) return Rare::SSR_2;
    if (real == Rare::VEZ_2 && next == Rare::VEZ) return Rare::VEZ_2;
    return static_cast<eRareType>(next);
}

GachaOpenBallForm::GachaOpenBallForm(Ptr<GameUiObject> layout, const sRewardList& reward, eRareType rare,
                                     eRareType first)
    : m_Layout(std::move(layout)), m_Reward(reward), m_Rare(rare), m_NowRenderRare(first) {
    m_Layout->OnClick(Late(this, &GachaOpenBallForm::Touched));
    m_Layout->SetActive(false);
    SetLook();
}

void GachaOpenBallForm::SetCard(Ptr<CardLLayoutForm> card) {
    m_CardL = std::move(card);
    m_Layout->SetAddLayout("res_card_l", m_CardL->RootLayout());
    m_CardL->SetActiveFlg(true);
}
void GachaOpenBallForm::SetCard(Ptr<CardItemLayout> card) {
    m_CardItem = std::move(card);
    m_Layout->SetAddLayout("res_card_item", m_CardItem->RootLayout());
    m_Layout->SetLayerDisp("m_gacha_card_plate", true);
    m_Layout->SetText(0, GameParam::GetRewardNameFromRewardKind(m_Reward.kind, m_Reward.value, true));
    const bool counted = m_Reward.count > 1 || m_Reward.kind == eRewardKind::MAG_STONE;
    m_Layout->SetText(1, m_Reward.kind == eRewardKind::MONEY ? UtilGame::GetMoneyMsgIcon(m_Reward.count)
                         : counted ? ComMes(common_ItemNum, {UtilGame::GetNumberMsgComma(m_Reward.count)})
                                   : "");
}

void GachaOpenBallForm::SetLook() {
    const Look& look = LOOKS[m_NowRenderRare];
    for (const char* side : {"img_m_gacha_1_tama_2_1l", "img_m_gacha_1_tama_2_1r"})
        m_Layout->SetTextureSlice(side, std::string(side) + "_" + ToTextPadded(look.ball, 2));
    m_Layout->SetLayerColor("m_gacha_tama_halo", look.light);
    m_Layout->SetLayerDisp("m_gacha_tama_stars", m_NowRenderRare >= Rare::SR);
    m_Layout->SetLayerDisp("m_gacha_tama_rays", m_NowRenderRare >= Rare::VEZ);
    Color rays = look.light;
    rays.a = 0.5f;
    m_Layout->SetLayerColor("m_gacha_tama_rays", rays);
}

// --- The lantern

void GachaOpenBallForm::Admission(float after) {
    m_Mode = MODE::ADMISSION;
    m_Wait = after;
}
void GachaOpenBallForm::BallRender(bool shown) { m_Layout->SetLayerDisp("m_gacha_tama", shown); }

void GachaOpenBallForm::OriginalAppearance() {
    m_NowRenderRare = m_Rare;
    SetLook();
}

void GachaOpenBallForm::Touched() {
    if (m_Mode != MODE::IDLE || !PushBallFunc()) return;
    if (m_NowRenderRare == m_Rare) return StartAnim();
    m_NowRenderRare = NextRare(m_NowRenderRare, m_Rare);
    GameSound::Instance()->PlaySeSys(m_NowRenderRare >= Rare::SSR ? eSeSys::GACHA_BALL_RAISE_02
                                                                  : eSeSys::GACHA_BALL_RAISE_LIGHT);
    m_Layout->SetSibilingLayerAnime(HANG, "s_03", "e_03", false);
    m_Mode = MODE::CHANGE;
    m_Wait = 0.14f;  // while it is pale
}

void GachaOpenBallForm::StartAnim() {
    OriginalAppearance();
    GameSound::Instance()->PlaySeSys(eSeSys::GACHA_BALL_DEC);
    if (m_Rare >= Rare::SSR) GameSound::Instance()->PlaySeSys(eSeSys::GACHA_GET_SSR);
    m_Layout->SetSibilingLayerAnime(HANG, "s_02", "e_02", m_Rare >= Rare::VEZ);
    m_Mode = MODE::OPEN_WAIT;
    m_Wait = LOOKS[m_Rare].wait;
    if (auto* place = m_Layout->Root()->Parent()) place->SetLastSibling();
}

void GachaOpenBallForm::ContMain(float sec) {
    if (m_Wait > 0 && (m_Wait -= sec) > 0) return;
    if (m_Mode == MODE::ADMISSION) {
        if (!m_Layout->GetActive()) {
            m_Layout->SetActive(true);
            m_Layout->SetSibilingLayerAnime(HANG, "s_00", "e_00", false);
            m_Wait = 0.27f;
            return;
        }
        GameSound::Instance()->PlaySeSys(eSeSys::GACHA_BALL_SET);
        m_Mode = MODE::IDLE;
    } else if (m_Mode == MODE::CHANGE) {
        SetLook();
        m_Layout->SetLayerAnime("m_gacha_burst", "s_00", "e_00", false);
        m_Mode = MODE::IDLE;
    } else if (m_Mode == MODE::OPEN_WAIT) {
        m_Layout->SetLayerAnime("m_gacha_tama_halves", "s_00", "e_00", false);
        ShowCard(true);
        m_Mode = MODE::OPEN_ANIM;
        m_Wait = m_Rare >= Rare::SSR ? 0.9f : 0.35f;
    } else if (m_Mode == MODE::OPEN_ANIM) {
        OpenEndState();
    } else if (m_Mode == MODE::IDLE && !m_Layout->ChkLayerAnimePlayingSibling(HANG)) {
        m_Layout->SetSibilingLayerAnime(HANG, "s_01", "e_01", true);
    }
}

// --- The card

void GachaOpenBallForm::ShowCard(bool animated) {
    const Look& look = LOOKS[m_Rare];
    Color back = look.light;
    back.a = look.rays;
    for (const char* light : {"halo", "rays", "stars"})
        m_Layout->SetLayerDisp(std::string("m_gacha_tama_") + light, false);
    m_Layout->SetLayerColor("m_gacha_card_back", back);
    m_Layout->SetLayerColor("m_gacha_burst_tint", look.light);
    m_Layout->SetLayerDisp("m_gacha_card_stars", m_Rare >= Rare::SR);
    m_Layout->SetSibilingLayerAnime("m_gacha_card_deal", animated ? "s_00" : "e_00", "e_00", false);
    if (m_Reward.newFlg != 0) SetMark("new", true);
    if (!animated) return;
    m_Layout->SetLayerAnime("m_gacha_burst", "s_00", "e_00", false);
    m_Layout->SetSibilingLayerAnime("m_gacha_card_rays", "s_00", "e_00", false);
    m_Rare >= Rare::SSR ? ShakeFunc() : GameSound::Instance()->PlaySeSys(eSeSys::ITEM_GET);
}

void GachaOpenBallForm::OpenEndState() {
    if (m_Mode == MODE::OPEN_END) return;
    const bool seen = m_Mode == MODE::OPEN_ANIM;
    m_Mode = MODE::OPEN_END;
    m_Wait = 0;
    m_Layout->SetActive(true);
    BallRender(false);
    if (!seen) ShowCard(false);
    m_Layout->SetSibilingLayerAnime("m_gacha_card_rays", "s_01", "e_01", true);
    m_Layout->SetButtonVisible(eUiBtnType::Btn00, false);  // the card takes the touches
}

void GachaOpenBallForm::SetMark(const std::string& mark, bool shown) {
    m_Layout->SetLayerDisp("m_gacha_card_" + mark, shown);
    const std::string effect = "m_gacha_card_" + mark + "_ef";
    if (shown)
        m_Layout->SetSibilingLayerAnime(effect, "s_00", "e_00", false, {}, Late(this, [this, effect] {
                                            m_Layout->SetSibilingLayerAnime(effect, "s_01", "e_01", true);
                                        }));
}
void GachaOpenBallForm::SetStatusOpen(bool possible) {
    if (m_CardL) m_CardL->SetTouchCharaStatusOpen(possible);
    if (m_CardItem) m_CardItem->SetTouchCharaStatusOpen(possible);
}
void GachaOpenBallForm::SetRender(bool shown) {
    if (m_Mode == MODE::ADMISSION) m_Mode = MODE::IDLE, m_Wait = 0;  // lands unseen
    m_Layout->SetActive(shown && m_Mode != MODE::NONE);
}
void GachaOpenBallForm::Release() { UtilGame::SafeRelease(m_CardItem); }
