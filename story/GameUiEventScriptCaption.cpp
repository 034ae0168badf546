#include "story/GameUiEventScriptCaption.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "framework/layout/AbsoluteLayout.h"
#include "game/GameUpdate.h"
#include "story/GameEventScriptMenu.h"
#include "story/GameEventScriptSpineInfo.h"
#include "story/GameUiEventScriptMain.h"

namespace {
using eCanvasType = GameUpdate::eCanvasType;
struct Labels {
    const char *start, *end;
    bool loop;
};
constexpr Labels m_ItemAnimLabelList[] = {{"st_dummy", "st_dummy", false}, {"st_wait", "st_wait", true},
                                          {"s_00", "e_00", true},          {"s_01", "e_01", false},
                                          {"s_02", "e_02", false},         {"s_03", "e_03", true}};
const std::string TITLE = "sw_anim_adv_cap_title_img_adv_scr_bk", CONCENT = "sw_anim_adv_ef_concent_img_adv_ef_concent";

// Puts the two halves of a caption, the coloured one and its shadow, into the groups that are named for them.
void SetCaption(GameUiObject& object, const UiDLTexture& texture, const std::string& group, const std::string& slice) {
    for (const char* half : {"_b", "_a"}) {
        auto* holder = object.Root()->FindBelow(group + half + " (AbsoluteLayout)");
        auto* image = holder ? holder->GetBelow<RawImageEx>() : nullptr;
        if (!image) continue;
        bool there = texture.ChkTextureUVData(slice + half);
        image->SetEnabled(there);
        if (there) texture.GetTextureData(image, slice + half);
    }
}
Ptr<UiDLTexture> LoadNumbered(const char* format, int32_t number) {
    char bundle[40];
    std::snprintf(bundle, sizeof(bundle), format, number);
    auto texture = New<UiDLTexture>();
    texture->LoadAsync(bundle);
    return texture;
}
}  // namespace

void GameUiEventScriptCaption::WorkInit() { m_EffList.clear(); }
void GameUiEventScriptCaption::Release() {
    for (auto* object : {&m_UiItemObject, &m_UiTitleBaseObject})
        if (auto gone = std::exchange(*object, nullptr)) gone->SetRelease();
    for (auto* texture : {&m_CharaNameImage, &m_TitleImage})
        if (auto gone = std::exchange(*texture, nullptr)) gone->Release();
    InitStartFinal();
    ClearEventBackScreen();
}
void GameUiEventScriptCaption::Update() {
    if (m_UpdateTitleImage) (this->*m_UpdateTitleImage)();
    if (m_UpdateAppear) (this->*m_UpdateAppear)();
}

void GameUiEventScriptCaption::PlayCockpit(const char* view) {
    auto* cockpit = m_Main.Cockpit("CC");
    if (!cockpit) return;
    cockpit->SetSibilingLayerAnime(view, "s_00", "e_00", false);
    cockpit->SetAnimeSpeed(m_Main.m_Controls.Ratio());
}

// --- Items

void GameUiEventScriptCaption::ItemBaseInitLayout(GameUiObject* object) {
    m_UiItemObject = object;
    if (auto* cockpit = m_Main.Cockpit("CC")) cockpit->SetAddLayout("sub_adv_item", object);
    object->SetRaycastTargetOffOtherButton();
    object->SetActive(false);
}
void GameUiEventScriptCaption::SetItemAnime(int32_t itemDataId, int32_t row) {
    if (!m_UiItemObject || row < 0 || row >= int32_t(std::size(m_ItemAnimLabelList))) return;
    if (row == eItemAnim::SHOW)
        if (auto* item = GameParam::GetItemFromDataId(itemDataId))
            LayoutCache::GetIconItem(item->GetParam(ParamItem::PICTURE_ID), m_UiItemObject->GetRawImageEx("res_item"));
    const Labels& labels = m_ItemAnimLabelList[row];
    m_UiItemObject->SetSibilingLayerAnime("sub_adv_item_set_adv_item", labels.start, labels.end, labels.loop);
    m_UiItemObject->SetActive(true);
}

// --- Screen effects

void GameUiEventScriptCaption::AddEffect(int32_t number, int32_t depth, int32_t x, int32_t y, GameUiObject* parent) {
    auto found = std::ranges::find_if(m_EffList, [&](auto& effect) { return effect->Type() == number; });
    if (found == m_EffList.end())
        m_EffList.push_back(New<GameEventScriptEffectInfo>(number, depth, x, y, parent));
    else if ((*found)->m_Form)
        (*found)->m_Form->Start();
}
void GameUiEventScriptCaption::CreateEffect(int32_t number, int32_t depth, int32_t x, int32_t y) {
    AddEffect(number, depth, x, y, m_Main.Cockpit("CC"));
}
void GameUiEventScriptCaption::CreateBgEffect(int32_t work, int32_t number) {
    AddEffect(number, -1, 0, 0, m_Main.m_Bg.GetUiBgObject(work));
}
void GameUiEventScriptCaption::StopEffect(int32_t number) {
    std::erase_if(m_EffList, [&](auto& effect) {
        if (effect->Type() != number) return false;
        if (effect->m_Form) effect->m_Form->Stop();
        return !effect->m_Form;  // never shown
    });
}
void GameUiEventScriptCaption::SetEffectAnime(int32_t) {
    if (auto* cockpit = m_Main.Cockpit("CC")) cockpit->SetLayerDisp(CONCENT, true);
    PlayCockpit(CONCENT.c_str());
}
void GameUiEventScriptCaption::OffEffectAnime() {
    auto* cockpit = m_Main.Cockpit("CC");
    if (!cockpit) return;
    cockpit->SetLayerDisp(CONCENT, false);
    cockpit->SetAnimeSpeed(m_Main.m_Controls.Ratio());
}

// --- Names

void GameUiEventScriptCaption::ContBossNameTextureLoad(int32_t) {
    auto* cockpit = m_Main.Cockpit("CC");
    if (!cockpit) return;
    cockpit->SetTextureSlice("res_name_a", "res_name_0000_a");
    cockpit->SetTextureSlice("res_name_b", "res_name_0000_b");
}
void GameUiEventScriptCaption::SetBossNameAnime() { PlayCockpit("sw_anim_adv_name_res_name_a_3"); }

void GameUiEventScriptCaption::SetCapCharaAnime(int32_t number) {
    m_AppearWaitTime = APPEAR_WAIT_COUNT;
    m_AppearId = number;
    m_Main.m_Color.m_ColorType = GameEventScriptDefine::eColorShader::MONOCHRO;
    m_Main.m_Color.m_ColorTarget = GameUiEventScriptColor::eColorTarget::ALL;
    m_Main.m_Color.ChangeMaterial_All();
    m_UpdateAppear = &GameUiEventScriptCaption::UpdateApperWait1;
}
void GameUiEventScriptCaption::UpdateApperWait1() {
    m_CharaNameImage = LoadNumbered("res_name_%04d_set", m_AppearId);
    m_UpdateAppear = &GameUiEventScriptCaption::UpdateCharaNameImage;
}
void GameUiEventScriptCaption::UpdateCharaNameImage() {
    if (!m_CharaNameImage->IsLoaded()) return;
    m_UpdateAppear = &GameUiEventScriptCaption::UpdateAppearWait2;
    auto* cockpit = m_Main.Cockpit("CC");
    if (!cockpit) return;
    SetCaption(*cockpit, *m_CharaNameImage, "img_adv_txt_name", "img_adv_txt_name_901001");
    PlayCockpit("sw_anim_adv_cap_chara_img_adv_scr_wh");
    if (auto* layer = m_Main.Layer(GameUiEventScriptMain::eLayerList::CAP_CHARA)) layer->SetEnabled(true);
    for (const char* view : {"res_ch_0000_b_mono_res_ch_mono", "res_ch_0000_b_res_ch", "img_adv_eff_frame_00_layer",
                             "img_adv_scr_wh_layer"})
        cockpit->SetLayerDisp(view, false);
    for (auto& [slot, actor] : m_Main.m_Chara.SpineChara()) actor->AnimSpeed(0);
    m_Main.m_Bg.EffectStop(true);
    GameSound::Instance()->PlaySeTalk(APPEAR_SE_NO);
}
void GameUiEventScriptCaption::UpdateAppearWait2() {
    m_AppearWaitTime -= GameUpdate::GetFrameSec() * m_Main.m_Controls.Ratio();
    if (m_AppearWaitTime > 0) return;
    m_AppearWaitTime = 0;
    m_UpdateAppear = nullptr;
    m_Main.m_Color.ChangeColorType(GameEventScriptDefine::eColorShader::NON, GameUiEventScriptColor::eColorTarget::ALL,
                                   -1);
    for (auto& [slot, actor] : m_Main.m_Chara.SpineChara()) actor->PlaceAgain();  // each at his own speed
    m_Main.m_Bg.EffectStop(false);
}

// --- The title of a chapter

void GameUiEventScriptCaption::TitleBaseInitLayout(GameUiObject* object) {
    m_UiTitleBaseObject = object;
    if (auto* cockpit = m_Main.Cockpit("CC")) cockpit->SetAddLayout("adv_ef_2_02", object);
    object->SetRaycastTargetOffOtherButton();
    object->SetActive(false);
}
bool GameUiEventScriptCaption::SetCapTitleAnime(int32_t number) {
    if (!m_UiTitleBaseObject) return false;
    m_TitleImage = LoadNumbered("adv_txt_title_%04d_set", number);
    m_UpdateTitleImage = &GameUiEventScriptCaption::UpdateTitleImage;
    return true;
}
void GameUiEventScriptCaption::UpdateTitleImage() {
    if (!m_TitleImage->IsLoaded()) return;
    SetCaption(*m_UiTitleBaseObject, *m_TitleImage, "img_adv_txt_title", "img_adv_txt_title_0000");
    m_UiTitleBaseObject->SetSibilingLayerAnime(TITLE, "s_00", "e_00", false);
    m_UiTitleBaseObject->SetAnimeSpeed(m_Main.m_Controls.Ratio());
    m_UiTitleBaseObject->SetActive(true);
    m_UpdateTitleImage = &GameUiEventScriptCaption::UpdateTitleEndWait;
}
void GameUiEventScriptCaption::UpdateTitleEndWait() {
    m_UiTitleBaseObject->SetAnimeSpeed(m_Main.m_Controls.Ratio());
    if (m_UiTitleBaseObject->ChkLayerAnimePlayingSibling(TITLE)) return;
    m_UiTitleBaseObject->SetAnimeSpeed(1);
    m_UiTitleBaseObject->SetActive(false);
    m_UpdateTitleImage = nullptr;
}

// --- Cut scenes

void GameUiEventScriptCaption::CutSceneCameraSetting(bool start) {
    if (start) {
        m_Main.m_Controls.SetBaseUiDisp(false, 1);
        m_Main.m_Controls.CloseWindow();
        if (!m_EventBackScreen) {
            m_EventBackScreen = SceneObject::CreateRect("EventBackScreen", GameUpdate::GetCanvasBottom()->Owner());
            m_EventBackScreen->GetRect()->SetSizeDelta(Canvas::Size() * 2);
            m_EventBackScreen->Add<RawImageEx>([](RawImageEx& image) { image.SetColor({0, 0, 0, 1}); });
        }
    } else {
        m_Main.m_Controls.SkipCutsceneEnd();
        ClearEventBackScreen();
    }
    if (m_Main.Base()) m_Main.Base()->SetActive(!start);
    for (eCanvasType canvas : {eCanvasType::UI, eCanvasType::TOP, eCanvasType::BOTTOM})
        GameUiEventScriptMain::SetDispAnchorAdjust(GameUpdate::UguiCanvas(canvas)->Owner(), !start);
    for (auto& [slot, actor] : m_Main.m_Chara.SpineChara()) actor->SetCameraEnable(!start);
}
void GameUiEventScriptCaption::ClearEventBackScreen() {
    if (m_EventBackScreen) m_EventBackScreen->Destroy();
}
