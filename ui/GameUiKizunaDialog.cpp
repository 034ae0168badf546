#include "ui/GameUiKizunaDialog.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Material.h"
#include "game/UtilGame.h"
#include "presentation/CameraAnimManager.h"
#include "presentation/RenderTextureMan.h"
#include "ui/GameUiSpine.h"

namespace {
using Slot = RenderTextureMan::TYPE;
constexpr char IN_OUT[] = "root_mw_kizuna_sw_set_mw_kizuna", TITLE[] = "sw_anim_mw_kizuna_title_mw_kizuna_title_01_eff",
               NUMBER[] = "sw_anim_mw_kizuna_num_img_mw_kizuna_num_2",
               CHARACTER[] = "sw_anim_mw_kizuna_ch_eff_img_mw_kizuna_eff_00_02";
constexpr int32_t LAYER = 0x8000;

// Shows a part of the shared texture on the whole image, fading out towards its edges.
MaterialPtr MakeMask() {
    Shader shader;
    shader.m_Name = "KizunaMask";
    shader.m_Fragment =
        "uniform vec4 _TextureUVOffsetScale;\n"
        "vec4 Shade() {\n"
        "  vec4 shown = Read(_MainTex, _TextureUVOffsetScale.xy + uv * _TextureUVOffsetScale.zw) * color;\n"
        "  vec2 edge = min(uv, 1.0 - uv);\n"
        "  shown.a *= smoothstep(0.0, 0.12, edge.x) * smoothstep(0.0, 0.2, uv.y);\n"
        "  return shown;\n"
        "}";
    if (!Shader::Find(shader.m_Name)) Shader::Add(shader);
    return std::make_shared<Material>(shader.m_Name);
}
}  // namespace

GameUiKizunaDialog::GameUiKizunaDialog(Ptr<GameUiObject> ui_object, bool need_make_spine)
    : m_UiObject(std::move(ui_object)) {
    auto* object = SceneObject::Create("KizunaCamera");
    m_ObjCamera = object->Add<Camera>([](Camera& camera) { camera.SetEnabled(false); });
    m_CameraManager = New<CameraAnimManager>();
    m_CameraManager->Initialise(m_ObjCamera, LAYER);
    m_CameraManager->SetCameraPosition(m_RenderCameraPos);
    m_CameraManager->SetCameraRotate({});
    m_ObjCamera->m_Clear = eCameraClear::DEPTH;
    m_ObjCamera->m_CullingMask = LAYER;
    m_ObjCamera->m_Depth = -999;
    if (need_make_spine) m_KizunaSpine = New<GameUiSpine>(Slot::KIZUNA);
    m_SpineMask = MakeMask();
}
GameUiKizunaDialog::~GameUiKizunaDialog() = default;

void GameUiKizunaDialog::SetDispDialog(int32_t chara_id, int32_t point, GameUiObject::eCanvasType canvastype,
                                       bool release_fg) {
    m_UnitParam = GameParam::GetCharaFromDataIdOrNull(chara_id);
    m_UnitKizunaLevel = ToInt(GameParam::GetBondLevelPerFromTotalPoint(point));
    if (m_KizunaSpine) MakeSpine();
    InitStart(canvastype, release_fg);
}
void GameUiKizunaDialog::SetDispDialog(int64_t dbid, GameUiObject::eCanvasType canvastype) {
    auto* adapter = GameUser::GetOwnerCharaFromDbIdOrNull(dbid);
    auto* card = adapter ? adapter->POwnerChara() : nullptr;
    m_UnitParam = card ? card->GetMasterParam() : nullptr;
    m_UnitKizunaLevel = card ? card->KizunaLevel() : 0;
    if (m_KizunaSpine) MakeSpine();
    InitStart(canvastype, true);
}

void GameUiKizunaDialog::MakeSpine() {
    m_KizunaSpine->SetRelease();
    m_KizunaSpine = New<GameUiSpine>(Slot::KIZUNA);
    if (!m_UnitParam) return;
    std::string bundle, model;
    ParamChara::GetSpineNameFromSpineNo(bundle, model, m_UnitParam->GetSpineNo());
    m_KizunaSpine->InitModelStartAssetbundle(model, bundle);
}

void GameUiKizunaDialog::InitStart(GameUiObject::eCanvasType canvastype, bool fg1) {
    if (canvastype != GameUiObject::eCanvasType::NONE) m_UiObject->SetCanvasType(canvastype);
    m_UiObject->SetInOutLayer(IN_OUT);
    auto press = [self = Ref<GameUiKizunaDialog>(this)](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& e) {
        if (self) self->CallBackBtnLayout(sender, e);
    };
    m_UiObject->AfterClick(press);
    m_UiObject->SetSibilingLayerAnime("sw_anim_home_menu_touch_btn_c_win_close_click_ef", "logo_act", "loen_act", true);
    SetTexts(fg1);
    ShowCharacter();
    m_IsClose = false;
    m_StepAnim = eStepAnim::LOAD_WAIT;
}

void GameUiKizunaDialog::SetTexts(bool unlock) {
    using Text = eKizunaLevelUpText;
    int32_t level = m_UnitKizunaLevel;
    for (int32_t number = Text::CHARA_NAME; number <= Text::UNLOCK_TEXT_4; ++number)
        m_UiObject->SetText(number, std::string());
    m_UiObject->SetText(Text::CHARA_NAME, m_UnitParam ? m_UnitParam->GetFullName() : std::string());
    m_UiObject->SetText(Text::BEFORE_LEVEL, level - 1);
    if (unlock && level >= 2 && level <= 5)
        m_UiObject->SetText(Text::UNLOCK_TEXT_2, level < 4 ? GameMessage::GetComMes(common_KizunaLvUpMessgae03, {level})
                                                           : GameMessage::GetComMes(common_KizunaLvUpMessgae04));
    if (level >= 2) m_UiObject->SetTextureSlice("layer", "img_mw_kizuna_num_" + ToText(level), "img_mw_kizuna_num_2");
}

void GameUiKizunaDialog::ShowCharacter() {
    m_SpineRenderImage = m_UiObject->GetRawImageEx("res_ch_b_003001");
    auto* places = RenderTextureMan::Instance();
    if (!places || !m_SpineRenderImage) return;
    places->PasteRenderTexture(m_SpineRenderImage, Slot::KIZUNA);
    m_RtPos = places->EnableDrawRect(Slot::KIZUNA);
    m_ObjCamera->SetEnabled(true);
    Rect part = m_SpineRenderImage->UvRect();
    m_SpineRenderImage->SetUvRect({0, 0, 1, 1});
    m_SpineMask->SetVector("_TextureUVOffsetScale", {part.x, part.y, part.width, part.height});
    m_SpineRenderImage->m_MaterialMul = m_SpineMask;
    m_SpineRenderImage->SetMaterial(m_SpineMask);
}

void GameUiKizunaDialog::PlaceSpine() {
    float offx = 0, offy = 0, rotz = 0, scale = 1, speed = 1;
    GameParam::GetSpineParam(offx, offy, rotz, scale, speed, m_UnitParam->GetSpineNo(),
                             GameParamSpine::eKindType::BASE_FACE);
    Vec4 place = RenderTextureMan::Instance()->EnableDrawRect(Slot::KIZUNA);
    m_KizunaSpine->SetPos(place.x + offx * place.w, place.y + offy * place.w, place.z);
    m_KizunaSpine->SetScale(place.w * scale);
    m_KizunaSpine->SetRotZ(rotz);
    m_KizunaSpine->SetAnimeSpeed(speed);
}

void GameUiKizunaDialog::PlayEffects(const char* to) {
    for (auto* layer : {NUMBER, CHARACTER}) m_UiObject->SetSibilingLayerAnime(layer, "s_00", to, false);
}

void GameUiKizunaDialog::ContUpdate() {
    if (m_KizunaSpine && m_UnitParam) m_KizunaSpine->ContMain();
    switch (m_StepAnim) {
        case eStepAnim::LOAD_WAIT:
            if (m_KizunaSpine && m_UnitParam) {
                if (!m_KizunaSpine->IsReady()) break;
                PlaceSpine();
            }
            m_UiObject->SetInOutAnimInReq();
            m_StepAnim = eStepAnim::IN_ANIM;
            break;
        case eStepAnim::IN_ANIM:
            m_UiObject->SetInOutLayer(TITLE);
            m_UiObject->SetInOutAnime("s_00", "e_00");
            m_StepAnim = eStepAnim::TITLE_ANIM;
            break;
        case eStepAnim::TITLE_ANIM:
            PlayEffects("e_00");
            if (auto* sound = GameSound::Instance()) sound->PlaySeSys(eSeSys::CHARA_SKILL_UP);
            m_StepAnim = eStepAnim::CHARA_ANIM;
            break;
        case eStepAnim::CLOSE_ANIM:
            m_UiObject->SetSibilingLayerAnime(TITLE, "s_00", "s_00", false);
            PlayEffects("s_00");
            m_IsClose = true;
            [[fallthrough]];
        default:
            m_StepAnim = eStepAnim::NONE;
    }
}

void GameUiKizunaDialog::CallBackBtnLayout(UiButtonAnimeBase*, const UiButtonAnimeEventArgs& e) {
    if (m_StepAnim != eStepAnim::NONE || m_IsClose) return;
    if (e.BtnType() != eUiBtnType::Scr && e.BtnType() != eUiBtnType::Close) return;
    m_UiObject->SetInOutLayer(IN_OUT);
    m_UiObject->SetInOutAnimOutReq();
    m_StepAnim = eStepAnim::CLOSE_ANIM;
}

void GameUiKizunaDialog::SetRelease() {
    UtilGame::SafeRelease(m_KizunaSpine);
    if (auto* places = RenderTextureMan::Instance()) places->DisableDrawRect(Slot::KIZUNA);
}
