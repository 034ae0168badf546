/*
 * Loads cut-in pictures and shows them over a story scene, and tints characters, backgrounds or
 * the whole screen. A picture request only notes its number and starts a load; Update then asks
 * each frame whether the texture has come, puts it in the layout and clears the flag that
 * IsInsertLoaded reports. Without a layout a request does nothing, so nobody waits for it. Tints
 * go through materials that ContShaderLoad has to fetch first: the filter uses one of them
 * directly, while characters and backgrounds get copies of the other.
 */
#include "story/GameUiEventScriptInsert.h"

#include "assets/UiDLTexture.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "game/GameUpdate.h"
#include "story/EventMaterial.h"
#include "story/GameEventScriptSpineInfo.h"
#include "story/GameUiEventScriptMain.h"

// --- The picture

namespace {
const std::string INSERT = "root_adv_cutin_res_cutin", MASK = "root_adv_cutin_scr_img_adv_scr_gr";
}

// The list is moved out before its textures are released, so the member is already empty while
// that goes on. The layouts are left alone; they belong to Release.
void GameUiEventScriptInsert::WorkInit() {
    for (auto& [number, texture] : std::exchange(m_UiDlTexInsertList, {})) texture->Release();
    m_InsertTextureUpdate = m_InsertInAnim = false;
    m_InsertShakeTime = 0;
}
// Hides the layouts and lets go of them, after which picture, shake and mask requests return at
// once. The textures stay listed until WorkInit.
void GameUiEventScriptInsert::Release() {
    for (auto* object : {m_InsertBgObject.Get(), m_InsertMaskObject.Get()})
        if (object) object->SetActive(false);
    m_InsertBgObject = m_InsertMaskObject = nullptr;
}

void GameUiEventScriptInsert::InitInsertLayout(GameUiObject* insert, GameUiObject* mask) {
    // Either pointer may be null. It is stored all the same, and the methods that use it test it.
    m_InsertBgObject = insert;
    m_InsertMaskObject = mask;
    for (auto* object : {mask, insert}) {  // the later one lies on top
        if (!object) continue;
        object->SetCanvasType(GameUpdate::eCanvasType::OVER);
        object->SetRaycastTargetOffOtherButton();
        object->SetActive(true);
    }
}

void GameUiEventScriptInsert::BgInsertIn(int32_t number) {
    m_InsertInAnim = true;
    InitInsertTextureLoad(number);
}
void GameUiEventScriptInsert::BgInsertChange(int32_t number) {
    m_InsertInAnim = false;
    InitInsertTextureLoad(number);
}
// Starts at most one load for each number. The early return comes before the flag is raised, so a
// scene without this layout counts as loaded. A number that is listed already skips the load but
// still raises the flag, and the next Update shows it again.
void GameUiEventScriptInsert::InitInsertTextureLoad(int32_t number) {
    if (!m_InsertBgObject) return;
    // Only the latest number is shown. If 5 is still loading when 7 is asked for, 5 stays in the
    // list but Update looks at 7.
    m_InsertTexNo = number;
    m_InsertTextureUpdate = true;
    // The lookup adds an empty entry for a new number, and the reference lets the new texture be
    // stored straight into it.
    auto& texture = m_UiDlTexInsertList[number];
    if (texture) return;
    texture = New<UiDLTexture>();
    char bundle[40];
    // Number 5 gives "res_cutin_0000005_set".
    std::snprintf(bundle, sizeof(bundle), "res_cutin_%07d_set", number);
    texture->LoadAsync(bundle);
}

void GameUiEventScriptInsert::InsertTextureLoad() {
    auto& texture = m_UiDlTexInsertList[m_InsertTexNo];
    if (!texture || !texture->IsLoaded()) return;
    // Both flags are settled before the test for a missing picture. Otherwise the script would
    // wait for ever, or the slide meant for this picture would be played for the next one.
    m_InsertTextureUpdate = false;
    bool enter = std::exchange(m_InsertInAnim, false);
    if (texture->textureName().empty()) return;  // there is no such picture
    m_InsertBgObject->SetActive(true);
    if (enter) m_InsertBgObject->SetSibilingLayerAnime(INSERT, "s_00", "e_00", false);
    texture->GetTextureData(m_InsertBgObject->GetRawImageEx("layer"), "");
}
void GameUiEventScriptInsert::BgInsertOut() {
    if (m_InsertBgObject) m_InsertBgObject->SetSibilingLayerAnime(INSERT, "s_02", "e_02", false);
}

// With a positive time the shake loops until InsertShakeUpdate ends it. With zero or less it is
// played once and Update has nothing to count down.
void GameUiEventScriptInsert::BgInsertShake(float speed, float seconds) {
    if (!m_InsertBgObject) return;
    m_InsertShakeTime = std::max(seconds, 0.0f);
    m_InsertBgObject->SetSibilingLayerAnime(INSERT, "s_03", "e_03", m_InsertShakeTime > 0);
    m_InsertBgObject->SetAnimeSpeed(speed);
}
// Update calls this only while time is left and the layout is there. With frames of 0.25 s, a
// shake of 0.5 s goes to 0.25 and then to 0, where the looping s_01 motion takes over.
void GameUiEventScriptInsert::InsertShakeUpdate() {
    m_InsertShakeTime -= GameUpdate::GetFrameSec();
    if (m_InsertShakeTime > 0) return;
    m_InsertShakeTime = 0;
    m_InsertBgObject->SetSibilingLayerAnime(INSERT, "s_01", "e_01", true);
}
void GameUiEventScriptInsert::Update() {
    if (m_InsertTextureUpdate) InsertTextureLoad();
    if (m_InsertShakeTime > 0 && m_InsertBgObject) InsertShakeUpdate();
}

// Any state but 0 plays the s_00 motion, 0 plays s_02.
void GameUiEventScriptInsert::InsertMask(int32_t state) {
    if (m_InsertMaskObject)
        m_InsertMaskObject->SetSibilingLayerAnime(MASK, state ? "s_00" : "s_02", state ? "e_00" : "e_02", false);
}

// --- Colours

namespace {
using Type = GameEventScriptDefine::eColorShader;
constexpr Color WHITE{1, 1, 1, 1}, BRIGHTNESS{0.257f, 0.504f, 0.098f, 1};

// Writes into the material it is given, so whoever shares that material changes with it.
void SetColors(Material& material, const Color& color0, const Color& color1) {
    material.SetColor("_Color0", color0);
    material.SetColor("_Color1", color1);
    material.SetInt("_Mode", 0);
}
}  // namespace

// Loads just what is not held yet, so it can be called again. The tint methods below do without a
// material that is null.
void GameUiEventScriptColor::ContShaderLoad() {
    if (!m_MatColChange) m_MatColChange = LoadEventMaterial("Layout/adv/Material/EventColorChangeMesh");
    if (!m_MatColChange2) m_MatColChange2 = LoadEventMaterial("Layout/adv/Material/EventColorChangeMesh2");
}

// Builds a plate that covers the screen, and destroys the one of an earlier scene first. At twice
// the canvas size, a canvas 1000 wide gets a plate 2000 wide.
void GameUiEventScriptColor::CreateColorFilter(GameUiObject* cockpit) {
    if (!cockpit || !cockpit->Root()) return;
    if (m_AllColorChange) m_AllColorChange->Owner()->Destroy();
    auto* object = SceneObject::CreateRect("ColorFilter", cockpit->Root());
    // As first sibling it is drawn before the other children of the cockpit element.
    object->SetFirstSibling();
    object->GetRect()->SetSizeDelta(Canvas::Size() * 2);
    object->GetRect()->SetAnchoredPosition({0, 0});
    m_AllColorChange = object->Add<RawImageEx>([](RawImageEx& image) {
        image.SetColor({0, 0, 0, 1});
        // The plate covers everything, so it must not take the touches meant for what is under it.
        image.SetRaycastTarget(false);
    });
    object->SetActive(false);
}

// Type NON on ALL clears characters and backgrounds as well as the filter. Any other type on ALL
// changes the filter alone and leaves earlier tints of characters and backgrounds in place. The id
// only matters where characters are changed.
void GameUiEventScriptColor::ChangeColorType(int32_t type, int32_t target, int32_t id) {
    m_ColorType = type;
    m_ColorTarget = target;
    if (target == eColorTarget::ALL) ChangeMaterial_All();
    if (target == eColorTarget::CHARACTER || (target == eColorTarget::ALL && type == Type::NON))
        ChangeMaterial_Chara(id);
    if (target == eColorTarget::BG || (target == eColorTarget::ALL && type == Type::NON)) ChangeMaterial_Bg();
}

void GameUiEventScriptColor::ChangeMaterial_All() {
    if (!m_AllColorChange) return;
    // BLACK has no form for the whole screen: like NON, it hides the filter.
    bool shown = m_MatColChange2 && (m_ColorType == Type::MONOCHRO || m_ColorType == Type::SEPIA);
    if (shown && m_ColorType == Type::MONOCHRO) SetColors(*m_MatColChange2, BRIGHTNESS, WHITE);
    if (shown && m_ColorType == Type::SEPIA) SetColors(*m_MatColChange2, WHITE, {0.28f, 0.24f, 0.17f, 1});
    m_AllColorChange->SetMaterial(shown ? m_MatColChange2 : nullptr);
    m_AllColorChange->Owner()->SetActive(shown);
}

// Null means no tint, and the callers pass it on to take a tint away. The loaded material serves
// as a pattern: it is coloured first and then copied, so a later call cannot recolour what is
// already shown.
MaterialPtr GameUiEventScriptColor::ColorMaterial() {
    if (m_ColorType == Type::NON || !m_MatColChange) return nullptr;
    if (m_ColorType == Type::MONOCHRO) SetColors(*m_MatColChange, BRIGHTNESS, WHITE);
    if (m_ColorType == Type::SEPIA) SetColors(*m_MatColChange, WHITE, {72 / 255.0f, 60 / 255.0f, 44 / 255.0f, 1});
    if (m_ColorType == Type::BLACK) SetColors(*m_MatColChange, WHITE, {0, 0, 0, 1});
    return m_MatColChange->Copy();  // characters and backgrounds may differ
}
void GameUiEventScriptColor::ChangeMaterial_Chara(int32_t id) {
    MaterialPtr material = ColorMaterial();
    // All actors that match share the one copy made for this call.
    for (auto& [slot, actor] : m_Main.m_Chara.SpineChara())
        if (id < 0 || actor->Id() == id) actor->ChangeShader(material);
}
void GameUiEventScriptColor::ChangeMaterial_Bg() {
    MaterialPtr material = ColorMaterial();
    for (int32_t work = 0; work < GameUiEventScriptBg::TEX_BG_MAX; ++work) {
        auto* picture = m_Main.m_Bg.GetUiBgObjectCom(work);
        auto* image = picture ? picture->GetRawImageEx("res_bg") : nullptr;
        // A work may have no picture, as in a battle scene, where only frames are set.
        if (!image) continue;
        image->m_MaterialMul = material;
        image->SetMaterial(material);
    }
}
