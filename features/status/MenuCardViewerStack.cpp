#include "features/status/MenuCardViewerStack.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/master/ParamChara.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "ui/ComInput.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/UnresponsiveNoAlpha.h"

namespace {
constexpr int32_t SPINE_ID = 134, VOICE_OF_BOND = 31;
constexpr float DEPTH = 10;  // before its own camera
}  // namespace

void MenuCardViewerStack::MenuInsert() { MenuCreate<MenuCardViewer>()->m_CardId = m_CardId; }

void MenuCardViewer::ResInsert() {
    m_MenuCardViewerRes = ResCreate<MenuCardViewerRes>();
    MenuHomeBase::ResInsert();
}
void MenuCardViewer::FormInsert() {
    m_MenuCardViewerForm = FormCreate<MenuCardViewerForm>();
    m_MenuCardViewerForm->SetResBase(m_MenuCardViewerRes);
    m_MenuCardViewerForm->SetId(m_CardId);
}

void MenuCardViewerRes::ContLoad() {
    m_BGLayout = CreateUI(BG_LAYOUT, eCanvasType::NONE, true);
    m_CharaLayout = CreateUI(CHARA_LAYOUT, eCanvasType::NONE, true);
    m_LabelLayout = CreateUI(LABEL_LAYOUT, eCanvasType::NONE, true);
}

// --- The form

void MenuCardViewerForm::SetId(int32_t id) { m_CharaParam = GameParam::GetCharaFromDataId(id); }

void MenuCardViewerForm::ContInitStart() {
    m_ResLayout->m_BGLayout->SetInOutLayer("root_mw_status_chara_00_set_mw_status_chara_00");
    m_ResLayout->m_LabelLayout->SetInOutLayer("root_mw_status_chara_01_con_btn_00");
    for (auto* layout : {m_ResLayout->m_BGLayout.Get(), m_ResLayout->m_LabelLayout.Get()})
        layout->SetInOutAnimReq("st_wait", "st_wait");
    if (auto* person = m_CharaParam->GetPerson(0); person && GameSound::Instance())
        GameSound::Instance()->LoadVoice(person->m_VoiceFileName, VOICE_ID);
    m_RenderSpine = New<GameUiSpine>(SPINE_ID, true, GameUiSpine::eCategory::Scene);
    std::string asset, model;
    ParamChara::GetSpineNameFromSpineNo(asset, model, m_CharaParam->GetSpineNo());
    m_RenderSpine->InitModelStartAssetbundle(model, asset);
    m_Step = eStep::READY;
}

void MenuCardViewerForm::ShowModel() {
    auto* image = m_ResLayout->m_CharaLayout->GetRawImageEx("layer");
    float offx = 0, offy = 0, rotz = 0, scale = 1, speed = 1;
    GameParam::GetSpineParam(offx, offy, rotz, scale, speed, m_CharaParam->GetSpineNo(),
                             GameParamSpine::eKindType::BASE_CARD);
    const Vec4 place = RenderTextureMan::Instance()->GetPlace(RenderTextureMan::TYPE::FULL);
    m_RenderSpine->SetPos(place.x + place.w * offx, place.y + place.w * offy, DEPTH);
    m_RenderSpine->SetScale(place.w * scale);
    m_RenderSpine->SetAnimeSpeed(speed);
    m_RenderSpine->SetRotZ(rotz);
    if (image) {
        const Vec2 size = image->Owner()->GetRect()->Size();
        if (size.y > 0) m_RenderSpine->SetCameraAspect(size.x / size.y);
    }
    m_RenderSpine->SetLayer(image, true);
    m_MenuButton->AddButton(m_ResLayout->m_LabelLayout, Late(this, &MenuCardViewerForm::CallbackBackBtn));
    for (auto* layout : {m_ResLayout->m_BGLayout.Get(), m_ResLayout->m_LabelLayout.Get()}) layout->SetInOutAnimInReq();
    m_RenderSpine->MoveSpineAnim({}, {}, SPINE_FADE_SPEED, true);
}

void MenuCardViewerForm::ContWaitMain() {
    if (m_RenderSpine) m_RenderSpine->ContMain();
    if (auto* input = ComInput::Instance()) input->SetAndroidBackKeyStop();
    auto& background = *m_ResLayout->m_BGLayout;
    switch (m_Step) {
        case eStep::READY:
            if (!m_RenderSpine->IsReady()) return;
            ShowModel();
            m_Step = eStep::SET_CANVAS;
            break;
        case eStep::SET_CANVAS:
            for (auto* layout : {&background, m_ResLayout->m_CharaLayout.Get(), m_ResLayout->m_LabelLayout.Get()})
                layout->SetCanvasType(GameUiObject::eCanvasType::OVER);
            m_Step = eStep::IN_ANIM;
            break;
        case eStep::IN_ANIM:
            if (background.ChkInOutAnimPlayingAll()) return;
            for (auto* layout : {&background, m_ResLayout->m_LabelLayout.Get()})
                layout->SetInOutAnimReq("logo_act_01", "loen_act_01", true);
            if (auto* image = m_ResLayout->m_CharaLayout->GetRawImageEx("layer"))
                image->Owner()->GetOrAdd<UnresponsiveNoAlpha_RenderTexture>();
            m_Step = eStep::MAIN;
            break;
        case eStep::OUT_ANIM:
            if (background.ChkInOutAnimPlayingAll()) return;
            std::exchange(m_RenderSpine, nullptr)->SetRelease();
            m_Step = eStep::RELEASE;
            break;
        case eStep::RELEASE:
            MenuMan::MenuStackPop(MenuMan::FindStackType<MenuCardViewerStack>());
            m_Step = eStep::END;
            break;
        default:
            break;
    }
}

void MenuCardViewerForm::CallbackBackBtn() {
    if (m_Step != eStep::MAIN) return;
    for (auto* layout : {m_ResLayout->m_BGLayout.Get(), m_ResLayout->m_LabelLayout.Get()}) layout->SetInOutAnimOutReq();
    m_RenderSpine->SetAlpha(0);
    m_Step = eStep::OUT_ANIM;
}

void MenuCardViewerForm::CheckSpineTap() {
    if (!m_RenderSpine || m_RenderSpine->IsSetNextAnim()) return;
    using Use = GameUiSpine::eSpineAnimType;
    const bool strikes = m_NextPlayAnim == eSpineAnim::ATACK;
    m_RenderSpine->SetAnimeName(strikes ? "10_atk" : "50_prv", false, Use::BATTLE, strikes ? "20_ang" : "10_sml");
    m_RenderSpine->SetNextAnimeName("00_wait", true, Use::MENU, "00_nml");
    m_NextPlayAnim =
        strikes && m_CharaParam->GetParam(ParamChara::RARITY) >= 3 ? eSpineAnim::PROVOCATE : eSpineAnim::ATACK;
    auto* sound = GameSound::Instance();
    auto* person = m_CharaParam->GetPerson(1);
    if (sound && person && !sound->IsEnableVoice(VOICE_ID))
        sound->PlayVoice(static_cast<eVoice>(person->m_KizunaLevelNow + VOICE_OF_BOND), VOICE_ID);
}

void MenuCardViewerForm::ContRelease() {
    UtilGame::SafeRelease(m_RenderSpine);
    HomeFormBase::ContRelease();
}
