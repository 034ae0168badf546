#include "features/gacha/GachaNewGetCardForm.h"

#include "assets/UiDLTexture.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"

namespace {
const std::string LIGHT = "sub_adv_ch_img_adv_ch_dummy", WINDOW = "root_adv_bc_anim_adv_mes",
                  NEXT = "root_adv_br2_anim_adv_next", SKIP = "root_adv_tr_set_adv_menu";
enum eText { CHAR_NAME, MESSAGE, NEIGHBOR, DOUBLE_MESSAGE };
}  // namespace

// --- The greeting

GachaGreeting::GachaGreeting(std::string_view text) : m_Lines(Split(text, '\n')) { Turn(); }

void GachaGreeting::Turn() {
    m_Page = m_Lines[m_Next++];
    if (m_Next < m_Lines.size()) m_Page += "\n" + m_Lines[m_Next++];
    m_Length = Units(m_Page);
    m_Shown = std::min(m_Length, 1);
    m_Typed = 0;
    m_Rest = NEXT_MESSAGE_INTERVAL;
}

GachaGreeting::eTap GachaGreeting::Tap() {
    if (IsTyping()) {
        m_Shown = m_Length;
        m_Rest = NEXT_MESSAGE_INTERVAL;
        return eTap::CHANGED;
    }
    if (m_Rest > 0) return eTap::NOTHING;
    if (m_Next >= m_Lines.size()) return eTap::OVER;
    Turn();
    return eTap::CHANGED;
}

bool GachaGreeting::Advance(float sec) {
    m_Rest = std::max(m_Rest - sec, 0.0f);
    m_Typed += sec;
    if (!IsTyping() || m_Typed < CHAR_RENDER_INTERVAL) return false;
    m_Typed = 0;
    ++m_Shown;
    return true;
}
std::string GachaGreeting::Shown() const { return CutUnits(m_Page, m_Shown); }

// --- The layouts

void GachaNewGetCardRes::ContLoad() {
    constexpr auto NONE = eCanvasType::NONE;  // seen by nobody while the background is on its way
    m_BackObj = CreateUI("Layout/res_bg/root_res_bg_0000001_layout_root", NONE, true);
    m_CharObj = CreateUI("Layout/adv/sub_adv_ch_layout_root", NONE);
    m_MesTouchObj = CreateUI("Layout/adv/root_adv_cc_layout_root", NONE, true);
    m_UiObject = CreateUI("Layout/adv/root_adv_bc_layout_root", NONE, false, AnchorPosition::CENTER_BOTTOM);
    m_MesNextObj = CreateUI("Layout/adv/root_adv_br2_layout_root", NONE, false, AnchorPosition::RIGHT_BOTTOM);
    m_MesSkipObj = CreateUI("Layout/adv/root_adv_tr_layout_root", NONE, true, AnchorPosition::RIGHT_TOP);
    m_BgTexture = New<UiDLTexture>();
    m_BgTexture->LoadAsyncBG("res_bg_" + ToTextPadded(m_BgId, 7) + "_set");
}
bool GachaNewGetCardRes::IsResReady() { return m_BgTexture && m_BgTexture->IsLoaded() && HomeResBase::IsResReady(); }
void GachaNewGetCardRes::ContInit() {
    if (m_BgTexture->IsFound()) m_BgTexture->GetTextureData(m_BackObj->GetRawImageEx("res_bg"), "");
    const auto place = [](eCanvasType canvas, auto&... parts) {
        (parts->SetCanvasType(canvas), ...);
        (parts->SetActive(false), ...);  // until the screen is covered
    };
    // Above all that the opener shows; the figure stands between this and the message.
    place(eCanvasType::TOP, m_BackObj, m_CharObj);
    place(eCanvasType::OVER, m_MesTouchObj, m_UiObject, m_MesNextObj, m_MesSkipObj);
}
void GachaNewGetCardRes::Destroy() {
    HomeResBase::Destroy();
    UtilGame::SafeRelease(m_BgTexture);
}

// --- The window

void GachaNewGetCardForm::ContInitStart() {
    m_Res->m_MesTouchObj->AfterClick(Late(this, &GachaNewGetCardForm::NextMessage));
    m_Res->m_MesSkipObj->OnClick(Late(this, &GachaNewGetCardForm::Skip));
    m_Res->m_MesSkipObj->SetBtnText(eUiBtnType::Btn02, UiMes(ui_NewCardSkip));
    m_Res->m_UiObject->SetTextBestFit(CHAR_NAME, true, 38, 18);
    m_BackKey.Set(Late(this, &GachaNewGetCardForm::NextMessage));
}

void GachaNewGetCardForm::SetNewGetData(const ParamChara& chara) {
    auto& res = *m_Res;
    for (auto* part : {&res.m_BackObj, &res.m_CharObj, &res.m_MesTouchObj, &res.m_UiObject, &res.m_MesSkipObj})
        (*part)->SetActive(true);
    const std::string rarity = ToTextPadded(chara.GetParam(ParamChara::RARITY), 2);
    res.m_CharObj->SetTextureSlice("img_m_greet_rare_00", "img_m_greet_rare_" + rarity);
    res.m_CharObj->SetText(0, chara.GetTitleName());
    res.m_CharObj->SetText(1, chara.GetFullName());
    res.m_CharObj->SetLayerAnime(LIGHT, "s_03", "e_03", false);
    res.m_UiObject->SetText(CHAR_NAME, chara.GetFullName());
    for (int32_t unused : {NEIGHBOR, DOUBLE_MESSAGE}) res.m_UiObject->SetText(unused, "");
    res.m_UiObject->SetSibilingLayerAnime(WINDOW, "s_00", "e_00", false);
    res.m_MesSkipObj->SetSibilingLayerAnime(SKIP, "s_00", "e_00", false);
    res.m_MesNextObj->SetSibilingLayerAnime("sw_anim_adv_next_img_adv_next", "s_00", "e_00", true);
    const ParamPerson* person = chara.GetPerson();
    m_Greeting = GachaGreeting(person ? person->GetFirstText() : "");
    res.m_UiObject->SetText(MESSAGE, m_Greeting.Shown());
    m_Speaks = true;
}
void GachaNewGetCardForm::StepBack() {
    m_Speaks = false;
    m_Res->m_MesNextObj->SetActive(false);
    m_Res->m_CharObj->SetLayerAnime(LIGHT, "s_04", "e_04", false);
    m_Res->m_UiObject->SetSibilingLayerAnime(WINDOW, "s_02", "e_02", false);
}
bool GachaNewGetCardForm::IsCharaAnimStop() const { return !m_Res->m_CharObj->ChkLayerAnimePlaying(LIGHT); }

void GachaNewGetCardForm::ContWaitMain() {
    if (!m_Speaks) return;
    if (m_Greeting.Advance(GameUpdate::GetFrameSec())) m_Res->m_UiObject->SetText(MESSAGE, m_Greeting.Shown());
    m_Res->m_MesNextObj->SetActive(!m_Greeting.IsTyping());
}

void GachaNewGetCardForm::NextMessage() {
    if (!m_Speaks) return;
    const auto tap = m_Greeting.Tap();
    if (tap == GachaGreeting::eTap::CHANGED) m_Res->m_UiObject->SetText(MESSAGE, m_Greeting.Shown());
    if (tap != GachaGreeting::eTap::OVER) return;
    m_Speaks = false;
    MessageEndFunc();
}
void GachaNewGetCardForm::Skip() {
    if (std::exchange(m_Speaks, false)) SkipFunc();
}
