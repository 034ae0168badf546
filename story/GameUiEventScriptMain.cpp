/*
 * Builds, runs and takes down the screen of a story scene, in its normal form or as a talk over a
 * battle. ContLoadMain collects the cockpit elements from the loaded resources, wires their
 * buttons and sets up the base that backgrounds or frames hang in. InitPlayStart then sorts the
 * canvases and swaps the main camera for one that draws the characters, and ContMain drives the
 * parts each frame. ContReleaseMain undoes all this and returns to the start step, so that another
 * scene can be loaded.
 */
#include "story/GameUiEventScriptMain.h"

#include "data/messages/GameMessage.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/render/Camera.h"
#include "engine/scene/ScenePlayer.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "game/GameUpdate.h"
#include "story/GameEventScriptPlay.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using eResourc = GameUiEventScriptMain::eResourc;
// The keys are what Cockpit looks for, and the order here is the order in which loops go through
// the elements.
constexpr std::pair<const char*, eResourc> COCKPIT[] = {
    {"CC", eResourc::LAYOUT_PATH_COCKPIT_CC},      {"CC2", eResourc::LAYOUT_PATH_COCKPIT_CC2},
    {"BC", eResourc::LAYOUT_PATH_COCKPIT_BC},      {"BR", eResourc::LAYOUT_PATH_COCKPIT_BR},
    {"BR2", eResourc::LAYOUT_PATH_COCKPIT_BR2},    {"TR", eResourc::LAYOUT_PATH_COCKPIT_TR},
    {"FBC", eResourc::LAYOUT_PATH_COCKPIT_FAST_BC}};
// By eLayerList; each element holds one of them.
const std::string LAYERS[] = {"root_adv_br2_anim_adv_next", "sw_set_adv_menu_con_btn_03",
                              "sw_set_adv_menu_con_btn_04", "sw_set_adv_menu_con_btn_02",
                              "root_adv_set_adv_mes",       "root_adv_cc_anim_adv_cap_chara"};
// An entry added to eLayerList without its name here stops the build. The order is not checked and
// has to be kept by hand.
static_assert(std::size(LAYERS) == GameUiEventScriptMain::eLayerList::NUM);
constexpr int32_t NO_SOUND = -1, MES_LOG = 191;
// Bits 9 and 11, that is 512 + 2048 = 2560: the layers that the character camera draws.
constexpr uint32_t SPINE_LAYERS = 1 << 9 | 1 << 11;

Camera* MainCamera() {
    auto* object = ScenePlayer::Find("Main Camera");
    return object ? object->Get<Camera>() : nullptr;
}
// Looks without asking for what is not there.
ViewBase* FindView(GameUiObject& object, const std::string& exid) {
    auto* runtime = object.UguiRuntime();
    return runtime && runtime->Layout() ? runtime->Layout()->Root()->FindViewByExId(exid) : nullptr;
}
}  // namespace

GameUiEventScriptMain::GameUiEventScriptMain(GameEventScriptPlay* parent) : m_GameEventScriptPlay(parent) {}
GameUiEventScriptMain::~GameUiEventScriptMain() = default;

// Null before a load and after a release. The set-up code below uses the answer without a test, so
// it may run only once the list is filled.
GameUiObject* GameUiEventScriptMain::Cockpit(std::string_view name) const {
    for (auto& [key, object] : m_UiCockpitObject)
        if (key == name) return object;
    return nullptr;
}

// Puts the parts back to their first state. ContReleaseMain calls it last, when their layouts are
// gone.
void GameUiEventScriptMain::WorkInit() {
    m_Bg.WorkInit();
    m_Insert.WorkInit();
    m_Color.WorkInit();
    m_Chara.WorkInit();
    m_Text.WorkInit();
    m_Caption.WorkInit();
    m_Controls.WorkInit();
}

// --- Set-up

bool GameUiEventScriptMain::ContLoadMain(eLayoutType layType) {
    // The first call does the whole set-up and answers false; the next finds COMPLETE and answers
    // true. Clearing the flag here makes InitPlayStart run InitStartFinal, unless someone calls
    // that in between.
    if (m_InitStep == eInitStep::COMPLETE) {
        m_StartInitFg = false;
        return true;
    }
    // This has to be set before the rest, as IsNormal decides which base is built and how its
    // places are named.
    m_LayoutType = layType;
    m_UiCockpitObject.clear();
    // The list must be full before CockpitInitLayout, which looks elements up by name. A resource
    // array that is too short throws here.
    for (auto& [name, resource] : COCKPIT) m_UiCockpitObject.emplace_back(name, m_ResArray.at(resource).Object());
    CockpitInitLayout();
    SetButtonCallbacks();
    if (IsNormal())
        InitNormal();
    else
        InitBattle();
    m_UiBaseObject->SetActive(true);
    return false;
}

// The base comes first, because each background is hung into it. Every work gets a layout of its
// own and a picture inside that, and both are handed to m_Bg, which shows them later.
void GameUiEventScriptMain::InitNormal() {
    m_UiBaseObject = m_ResArray[eResourc::LAYOUT_PATH_BASE].Object();
    CharaBgBaseInitLayout();
    for (int32_t i = 0; i < TEX_BG_MAX; ++i) {
        auto* work = m_ResArray[eResourc::LAYOUT_PATH_BG].Object(static_cast<size_t>(i));
        auto* picture = m_ResArray[eResourc::LAYOUT_PATH_BG_COM_LAYOUT].Object(static_cast<size_t>(i));
        m_Bg.SetUiBgObject(i, work, picture);
        BgBaseInitLayout(work, i);
        work->SetAddView(picture, "sw_temp_res_bg_res_bg");
        m_Bg.BgEnable(i, false, false);
        if (auto* plate = work->Root()->FindBelow("layer (ImageView)")) plate->SetActive(false);
    }
    m_Insert.InitInsertLayout(m_ResArray[eResourc::LAYOUT_PATH_INSERT].Object(),
                              m_ResArray[eResourc::LAYOUT_PATH_INSERT_MASK].Object());
    m_Text.LogBaseInitLayout(m_ResArray[eResourc::LAYOUT_PATH_LOG_BASE].Object());
    // Lines from an earlier scene would otherwise still be in the log.
    m_Text.GetLogList().clear();
    m_Color.CreateColorFilter(Cockpit("CC"));
}

// A battle has two frames in place of backgrounds and no pictures in them. The insert, the log and
// the colour filter are not set up either, so requests to the insert end at once.
void GameUiEventScriptMain::InitBattle() {
    m_UiBtlCockpitObject = m_ResArray[eResourc::LAYOUT_PATH_COCKPIT_BTL].Object();
    CockpitInitLayoutBtl();
    m_UiBaseObject = m_ResArray[eResourc::LAYOUT_PATH_BG_BTL].Object();
    CharaBgBaseInitLayout();
    for (int32_t i = 0; i < 2; ++i) {
        auto* frame = m_ResArray[eResourc::LAYOUT_PATH_CHARA_EF_BTL].Object(static_cast<size_t>(i));
        m_Bg.SetUiBgObject(i, frame, nullptr);
        BgBaseInitLayout(frame, i);
    }
}

// Empties the texts and collects the layers that are switched later. It needs the full cockpit
// list, as its last lines use the elements by name.
void GameUiEventScriptMain::CockpitInitLayout() {
    for (auto& [name, object] : m_UiCockpitObject) {
        for (auto* text : object->Root()->GetAllBelow<CanvasText>()) text->SetText("");
        // The index is the eLayerList value. The search stops at the first hit, so an element that
        // held two of these layers would only give the earlier one.
        for (size_t i = 0; i < std::size(LAYERS); ++i) {
            auto* layer = As<AbsoluteLayout>(FindView(*object, LAYERS[i]));
            if (!layer) continue;
            m_LayerList[i] = layer;
            break;
        }
        if (auto* board = FindView(*object, "sw_set_adv_mes_img_adv_win_name")) m_NameBoard = board;
        // The windows are only to look at; with raycasts on they would catch touches meant for
        // what lies beneath.
        for (const char* window : {"img_adv_win_mes (ImageView)", "img_adv_win_name (ImageView)"})
            if (auto* part = object->Root()->FindBelow(window)) part->Get<ImageBase>()->SetRaycastTarget(false);
        object->SetActive(true);
    }
    m_Controls.m_AutoButtonFg = m_Controls.m_SkipButtonFg = false;
    // These start hidden. ContMain brings up the skip button once the script allows it.
    for (eLayerList hidden : {eLayerList::SKIP_BUTTON, eLayerList::MES_NEXT_ICON, eLayerList::CAP_CHARA})
        if (auto* layer = Layer(hidden)) layer->SetEnabled(false);
    Cockpit("BR2")->SetSibilingLayerAnime("sw_anim_adv_next_img_adv_next", "s_00", "e_00", true);
    Cockpit("BR")->SetLayerDisp("root_adv_br_con_btn_01", true);
    Cockpit("BC")->SetLayerDisp("root_adv_bc_anim_adv_mes", true);
    Cockpit("TR")->SetLayerDisp("root_adv_tr_set_adv_menu", true);
    Cockpit("BR2")->SetLayerDisp("root_adv_br2_anim_adv_next", false);
    m_Controls.InitLayout();
    // Set before InitNormal or InitBattle has run, which is harmless as both follow within the
    // same call of ContLoadMain.
    m_InitStep = eInitStep::COMPLETE;
}

void GameUiEventScriptMain::CockpitInitLayoutBtl() {
    for (int32_t text : {eTextDisp_TypeBTL::MESSAGE_L, eTextDisp_TypeBTL::MESSAGE_R})
        m_UiBtlCockpitObject->SetText(text, "");
    m_Controls.SetBaseUiDisp(false, 0);
    m_UiBtlCockpitObject->SetActive(true);
    m_InitStep = eInitStep::COMPLETE;
}

// InitNormal and InitBattle must have set the base object before they call this.
void GameUiEventScriptMain::CharaBgBaseInitLayout() {
    m_UiBaseObject->SetActive(true);
    m_Bg.SetBgShutter(false);
    m_InitStep = eInitStep::COMPLETE;
}

// Hangs a layout into its numbered place in the base: id 0 goes to "sub_adv_bg_00" in a normal
// scene, id 1 to "sub_adv_ch_ef_01" in a battle. It stays hidden until something shows it.
void GameUiEventScriptMain::BgBaseInitLayout(GameUiObject* object, int32_t id) {
    char layer[32];
    std::snprintf(layer, sizeof(layer), "%s%02d", IsNormal() ? "sub_adv_bg_" : "sub_adv_ch_ef_", id);
    m_UiBaseObject->SetAddLayout(layer, object);
    if (auto* rect = object->Root()->GetRect()) {  // it grows from its middle
        rect->SetAnchors({0.5f, 0.5f});
        rect->SetPivot({0.5f, 0.5f});
        rect->SetAnchoredPosition({0, 0});
    }
    m_UiBaseObject->SetRaycastTargetOffOtherButton();
    object->SetActive(false);
}

// Btn00 acts at once on the click. Btn01 and Btn02 first lock the buttons on the click and do
// their work when the button animation has ended, so a second press cannot come in between.
void GameUiEventScriptMain::SetButtonCallbacks() {
    auto initLayout = [](UiButtonAnimeBase* button, const UiButtonAnimeEventArgs& args) {
        if (args.BtnType() == eUiBtnType::Btn00) button->SetOnClickSeReq(NO_SOUND);
    };
    // The callbacks hold a weak reference and test it, since a button may report after this object
    // is gone.
    auto animEnd = [self = Ref<GameUiEventScriptMain>(this)](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
        if (!self) return;
        if (args.BtnType() == eUiBtnType::Btn02) self->m_Controls.CallSkip();
        if (args.BtnType() != eUiBtnType::Btn01) return;
        self->m_Controls.SetBtnTouch(false);
        self->Play().SetLogFg();
    };
    auto click = [self = Ref<GameUiEventScriptMain>(this)](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
        if (!self) return;
        if (args.BtnType() == eUiBtnType::Btn00) self->Play().SetNextCommandReq();
        if (args.BtnType() == eUiBtnType::Btn01 || args.BtnType() == eUiBtnType::Btn02)
            self->m_Controls.SetBtnEnable(false);
    };
    for (auto& [name, object] : m_UiCockpitObject) {
        object->SetButtonCallbackAll(initLayout, animEnd, click);
        // Set directly as well, so that the silence does not hang on when initLayout is called.
        for (auto& button : object->ButtonList())
            if (button && button->UiBtnType() == eUiBtnType::Btn00) button->SetOnClickSeReq(NO_SOUND);
    }
    Cockpit("BR")->SetBtnText(eUiBtnType::Btn01, UiMes(MES_LOG));
    Cockpit("TR")->SetBtnText(eUiBtnType::Btn02, UiMes(ui_NewCardSkip));
    Cockpit("TR")->SetTextBestFit(0, true, 38, 18);
}

// Layouts can arrive after the scene was released; without a cockpit they are dropped. The six
// choices map to indices from 0: SUB_SEL_1 is 1 and becomes 0, SUB_SEL_6 becomes 5.
void GameUiEventScriptMain::SetAsyncRes(int32_t key, GameUiObject* object) {
    if (!object || !IsCockpit()) return;
    if (key == eAsyncRes::ROOT_SEL)
        m_Select.SelBaseInitLayout(object);
    else if (key >= eAsyncRes::SUB_SEL_1 && key <= eAsyncRes::SUB_SEL_6)
        m_Select.SelInitLayout(object, key - 1);
    else if (key == eAsyncRes::SUB_ITEM)
        m_Caption.ItemBaseInitLayout(object);
    else if (key == eAsyncRes::ROOT_TITLE)
        m_Caption.TitleBaseInitLayout(object);
}

// --- Play

void GameUiEventScriptMain::InitStartFinal() {
    // The flag keeps InitPlayStart from doing this a second time when it was called early.
    m_StartInitFg = true;
    m_Text.InitStartFinal();
    m_Caption.InitStartFinal();
    m_Bg.InitStartFinal();
    m_Controls.m_AutoButtonFg = m_Controls.m_SkipButtonFg = false;
}

// Turns the loaded layouts into a running scene. Call it once for each load, because the camera
// mask saved below must be the real one and not the zero of an earlier start.
void GameUiEventScriptMain::InitPlayStart() {
    if (!m_StartInitFg) InitStartFinal();
    m_UiBaseObject->SetCanvasType(GameUpdate::eCanvasType::TOP);
    m_UiBaseObject->SetActive(false);
    for (auto& [name, object] : m_UiCockpitObject) {
        object->SetCanvasType(GameUpdate::eCanvasType::OVER);
        object->SetActive(true);
    }
    if (auto* log = m_Text.LogBase()) log->SetCanvasType(GameUpdate::eCanvasType::OVER);
    m_Controls.SetBaseUiDisp(false, 0);
    m_UiBaseObject->SetLayerDisp(IsNormal() ? "root_adv_bg_img_adv_scr_bk" : "sw_anim_adv_scr_shade_img_adv_scr_bk",
                                 true);

    // Characters get a camera of their own. It clears nothing, so it draws over what is there
    // already.
    m_SpineCameraObject = SceneObject::Create("Event Spine Camera");
    m_SpineCameraObject->SetLocalPosition({0, 0, -5});
    m_Chara.SetCamera(m_SpineCameraObject->Add<Camera>([](Camera& camera) {
        camera.m_Orthographic = true;
        camera.m_Clear = eCameraClear::NOTHING;
        camera.m_CullingMask = SPINE_LAYERS;
        camera.m_Depth = 20;
    }));
    // With mask 0 the main camera draws nothing during the story. The old mask is kept for
    // ContReleaseMain, and the casts to signed and back keep all 32 bits.
    if (auto* camera = MainCamera())
        m_MainCameraClipSave = static_cast<int32_t>(std::exchange(camera->m_CullingMask, 0));
    // This has to follow the loop above, which made every cockpit element active.
    Cockpit("FBC")->SetActive(false);
}

// Does nothing until a layout is built. The parts run in a fixed order, with the text speed
// brought up to date before the text itself and the background pictures last.
void GameUiEventScriptMain::ContMain() {
    if (m_InitStep == eInitStep::START) return;
    m_Caption.Update();
    m_Text.UpdateSpeed();
    m_Insert.Update();
    m_Bg.Update();
    m_Text.UpdateShake();
    m_Text.UpdateText();
    m_Controls.FastForwardCheck();
    Play().SetAutoFg(m_Controls.m_AutoButtonFg);
    // Until a skip is under way, the button follows what the script allows at the moment, frame by
    // frame.
    if (auto* skip = Layer(eLayerList::SKIP_BUTTON))
        if (IsNormal() && !m_Controls.m_SkipButtonFg) skip->SetEnabled(!Play().SkipProhibitFg());
    m_Controls.UpdateSkip();
    m_Chara.ContCharaDispUpdate();
    m_Bg.UpdatePicture();
}

// Can be called again: without a cockpit there is nothing left to do and it answers true.
bool GameUiEventScriptMain::ContReleaseMain() {
    if (!IsCockpit()) return true;
    for (auto& [name, object] : m_UiCockpitObject) object->SetActive(false);
    if (m_UiBaseObject) m_UiBaseObject->SetActive(false);
    // The camera object shows that InitPlayStart has run. A scene released before that has saved
    // no mask, and writing one back would blank the main camera.
    if (m_SpineCameraObject) {
        m_SpineCameraObject->Destroy();
        if (auto* camera = MainCamera()) camera->m_CullingMask = static_cast<uint32_t>(m_MainCameraClipSave);
    }
    // The parts let go of their layouts while the cockpit elements are still listed.
    m_Bg.Release();
    m_Insert.Release();
    m_Caption.Release();
    m_Text.Release();
    m_Select.Release();
    // The list is emptied before the elements are released, so Cockpit and IsCockpit already
    // answer that there is none.
    for (auto& [name, object] : std::exchange(m_UiCockpitObject, {})) object->SetRelease();
    m_UiBaseObject = m_UiBtlCockpitObject = nullptr;
    // From here ContMain stands still and ContLoadMain builds anew.
    m_InitStep = eInitStep::START;
    WorkInit();
    return true;
}

// Does nothing for a null canvas or one without the anchor.
void GameUiEventScriptMain::SetDispAnchorAdjust(SceneObject* canvas, bool disp) {
    if (auto* anchor = canvas ? canvas->FindBelow(GameUpdate::UGUI_ANCHOR_NAME) : nullptr) anchor->SetActive(disp);
}
