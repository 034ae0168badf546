/*
 * Lets many models share one texture: each use has a fixed rectangle in a table, and one camera
 * draws all of them at once. EnableDrawRect opens a use's slot and returns where to put the model
 * and how large, and PasteRenderTexture points an image at the same rectangle. DisableDrawRect or
 * InitDrawRect gives slots back, and the camera runs only while a slot is active. The stencil
 * quads keep each model inside its own rectangle.
 */
#include "presentation/RenderTextureMan.h"

#include <algorithm>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

// Looked up by type - 1, so the rows must stay in the order of TYPE. After the type come the
// rectangle in the texture, the slot, the shift of the model from the rectangle's centre, and its
// scale. Slots are shared: every situation counts from its own first one, and the four CARD_LARGE
// rows use the same ID20, so only one of these can be shown at a time.
const RenderTextureMan::RenderSetting RenderTextureMan::m_Settings[] = {
    {SITUATION::BATTLE, TYPE::BATTLE_CARD0, {0, 0, 256, 256}, DRAWRECT::ID00, {0, 56}, 0.8f},
    {SITUATION::BATTLE, TYPE::BATTLE_CARD1, {0, 256, 256, 256}, DRAWRECT::ID01, {0, 56}, 0.8f},
    {SITUATION::BATTLE, TYPE::BATTLE_CARD2, {0, 512, 256, 256}, DRAWRECT::ID02, {0, 56}, 0.8f},
    {SITUATION::BATTLE, TYPE::BATTLE_CARD3, {0, 768, 256, 256}, DRAWRECT::ID03, {0, 56}, 0.8f},
    {SITUATION::BATTLE, TYPE::BATTLE_CARD4, {256, 0, 256, 256}, DRAWRECT::ID04, {0, 56}, 0.8f},
    {SITUATION::BATTLE, TYPE::BATTLE_SKILL, {256, 256, 768, 768}, DRAWRECT::ID05, {35, 0}, 0.32f},
    {SITUATION::BATTLE, TYPE::KIZUNA, {256, 256, 768, 768}, DRAWRECT::ID06, {0, 0}, 1},
    {SITUATION::GVG_FRONT, TYPE::GVG_BTL_FRONT_CARD_AT0, {0, 0, 128, 128}, DRAWRECT::ID00, {0, 12}, 0.85f},
    {SITUATION::GVG_FRONT, TYPE::GVG_BTL_FRONT_CARD_AT1, {128, 0, 128, 128}, DRAWRECT::ID01, {0, 12}, 0.85f},
    {SITUATION::GVG_FRONT, TYPE::GVG_BTL_FRONT_CARD_AT2, {256, 0, 128, 128}, DRAWRECT::ID02, {0, 12}, 0.85f},
    {SITUATION::GVG_FRONT, TYPE::GVG_BTL_FRONT_CARD_AT3, {384, 0, 128, 128}, DRAWRECT::ID03, {0, 12}, 0.85f},
    {SITUATION::GVG_FRONT, TYPE::GVG_BTL_FRONT_CARD_AT4, {512, 0, 128, 128}, DRAWRECT::ID04, {0, 12}, 0.85f},
    {SITUATION::GVG_FRONT, TYPE::GVG_BTL_FRONT_CARD_DF0, {640, 0, 128, 128}, DRAWRECT::ID05, {0, 12}, 0.85f},
    {SITUATION::GVG_FRONT, TYPE::GVG_BTL_FRONT_CARD_DF1, {768, 0, 128, 128}, DRAWRECT::ID06, {0, 12}, 0.85f},
    {SITUATION::GVG_FRONT, TYPE::GVG_BTL_FRONT_CARD_DF2, {896, 0, 128, 128}, DRAWRECT::ID07, {0, 12}, 0.85f},
    {SITUATION::GVG_FRONT, TYPE::GVG_BTL_FRONT_CARD_DF3, {0, 128, 128, 128}, DRAWRECT::ID08, {0, 12}, 0.85f},
    {SITUATION::GVG_FRONT, TYPE::GVG_BTL_FRONT_CARD_DF4, {128, 128, 128, 128}, DRAWRECT::ID09, {0, 12}, 0.85f},
    {SITUATION::GVG_FRONT, TYPE::GVG_BTL_FRONT_CUTIN0, {0, 256, 512, 512}, DRAWRECT::ID10, {0, -256}, 2},
    {SITUATION::GVG_FRONT, TYPE::GVG_BTL_FRONT_CUTIN1, {512, 256, 512, 512}, DRAWRECT::ID11, {0, -256}, 2},
    {SITUATION::EDIT_QUEST_PARTY, TYPE::EDIT_QUEST_PARTY_CARD0, {0, 0, 214, 256}, DRAWRECT::ID00, {0, 0}, 0.85f},
    {SITUATION::EDIT_QUEST_PARTY, TYPE::EDIT_QUEST_PARTY_CARD1, {256, 0, 214, 256}, DRAWRECT::ID01, {0, 0}, 0.85f},
    {SITUATION::EDIT_QUEST_PARTY, TYPE::EDIT_QUEST_PARTY_CARD2, {512, 0, 214, 256}, DRAWRECT::ID02, {0, 0}, 0.85f},
    {SITUATION::EDIT_QUEST_PARTY, TYPE::EDIT_QUEST_PARTY_CARD3, {768, 0, 214, 256}, DRAWRECT::ID03, {0, 0}, 0.85f},
    {SITUATION::EDIT_QUEST_PARTY, TYPE::EDIT_QUEST_PARTY_CARD4, {0, 256, 214, 256}, DRAWRECT::ID04, {0, 0}, 0.85f},
    {SITUATION::EDIT_QUEST_PARTY, TYPE::EDIT_QUEST_PARTY_CARD5, {256, 256, 214, 256}, DRAWRECT::ID05, {0, 0}, 0.85f},
    {SITUATION::EDIT_QUEST_PARTY, TYPE::EDIT_QUEST_PARTY_CARD6, {512, 256, 214, 256}, DRAWRECT::ID06, {0, 0}, 0.85f},
    {SITUATION::EDIT_QUEST_PARTY, TYPE::EDIT_QUEST_PARTY_CARD7, {768, 256, 214, 256}, DRAWRECT::ID07, {0, 0}, 0.85f},
    {SITUATION::EDIT_QUEST_PARTY, TYPE::EDIT_QUEST_PARTY_CARD8, {0, 512, 214, 256}, DRAWRECT::ID08, {0, 0}, 0.85f},
    {SITUATION::EDIT_QUEST_PARTY, TYPE::EDIT_QUEST_PARTY_CARD9, {256, 512, 214, 256}, DRAWRECT::ID09, {0, 0}, 0.85f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_AT00, {0, 0, 200, 200}, DRAWRECT::ID00, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_AT01, {200, 0, 200, 200}, DRAWRECT::ID01, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_AT02, {400, 0, 200, 200}, DRAWRECT::ID02, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_AT03, {600, 0, 200, 200}, DRAWRECT::ID03, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_AT04, {800, 0, 200, 200}, DRAWRECT::ID04, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_DF00, {0, 200, 200, 200}, DRAWRECT::ID05, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_DF01, {200, 200, 200, 200}, DRAWRECT::ID06, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_DF02, {400, 200, 200, 200}, DRAWRECT::ID07, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_DF03, {600, 200, 200, 200}, DRAWRECT::ID08, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_DF04, {800, 200, 200, 200}, DRAWRECT::ID09, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_AT10, {0, 400, 200, 200}, DRAWRECT::ID10, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_AT11, {200, 400, 200, 200}, DRAWRECT::ID11, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_AT12, {400, 400, 200, 200}, DRAWRECT::ID12, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_AT13, {600, 400, 200, 200}, DRAWRECT::ID13, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_AT14, {800, 400, 200, 200}, DRAWRECT::ID14, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_DF10, {0, 600, 200, 200}, DRAWRECT::ID15, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_DF11, {200, 600, 200, 200}, DRAWRECT::ID16, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_DF12, {400, 600, 200, 200}, DRAWRECT::ID17, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_DF13, {600, 600, 200, 200}, DRAWRECT::ID18, {0, 15}, 0.8f},
    {SITUATION::EDIT_GVG_PARTY, TYPE::EDIT_GVG_PARTY_CARD_DF14, {800, 600, 200, 200}, DRAWRECT::ID19, {0, 15}, 0.8f},
    {SITUATION::CARD_SMALL, TYPE::CARD_SMALL0, {0, 0, 192, 256}, DRAWRECT::ID00, {0, 0}, 1},
    {SITUATION::CARD_SMALL, TYPE::CARD_SMALL1, {256, 0, 192, 256}, DRAWRECT::ID01, {0, 0}, 1},
    {SITUATION::CARD_SMALL, TYPE::CARD_SMALL2, {512, 0, 192, 256}, DRAWRECT::ID02, {0, 0}, 1},
    {SITUATION::CARD_SMALL, TYPE::CARD_SMALL3, {768, 0, 192, 256}, DRAWRECT::ID03, {0, 0}, 1},
    {SITUATION::CARD_SMALL, TYPE::CARD_SMALL4, {0, 256, 192, 256}, DRAWRECT::ID04, {0, 0}, 1},
    {SITUATION::CARD_SMALL, TYPE::CARD_SMALL5, {256, 256, 192, 256}, DRAWRECT::ID05, {0, 0}, 1},
    {SITUATION::CARD_SMALL, TYPE::CARD_SMALL6, {512, 256, 192, 256}, DRAWRECT::ID06, {0, 0}, 1},
    {SITUATION::CARD_SMALL, TYPE::CARD_SMALL7, {768, 256, 192, 256}, DRAWRECT::ID07, {0, 0}, 1},
    {SITUATION::CARD_SMALL, TYPE::CARD_SMALL8, {0, 512, 192, 256}, DRAWRECT::ID08, {0, 0}, 1},
    {SITUATION::CARD_SMALL, TYPE::CARD_SMALL9, {256, 512, 192, 256}, DRAWRECT::ID09, {0, 0}, 1},
    {SITUATION::CARD_SMALL, TYPE::CARD_SMALL10, {512, 512, 192, 256}, DRAWRECT::ID10, {0, 0}, 1},
    {SITUATION::CARD_LARGE, TYPE::CARD_LARGE, {412, 512, 300, 400}, DRAWRECT::ID20, {0, 0}, 1},
    {SITUATION::CARD_LARGE, TYPE::STATUS_UNIT, {412, 512, 300, 400}, DRAWRECT::ID20, {0, 0}, 1},
    {SITUATION::CARD_LARGE, TYPE::STATUS_PLAYER, {412, 512, 300, 400}, DRAWRECT::ID20, {0, 0}, 1},
    {SITUATION::CARD_LARGE, TYPE::STATUS_FRIEND, {412, 512, 300, 400}, DRAWRECT::ID20, {0, 0}, 1},
    {SITUATION::SOUL_BORAD, TYPE::SOUL_BOARD, {0, 0, 512, 512}, DRAWRECT::ID00, {0, 12}, 0.6f},
    {SITUATION::CARD_VIEWER, TYPE::CARD_VIEWER, {0, 0, 400, 500}, DRAWRECT::ID21, {0, 0}, 1},
    {SITUATION::EV_CIRCLING, TYPE::EV_CIRCLING_AREA, {0, 0, 512, 512}, DRAWRECT::ID00, {0, 0}, 0.75f},
    {SITUATION::FULL, TYPE::FULL, {0, 0, 1024, 1024}, DRAWRECT::ID00, {0, 0}, 0.5f},
};

namespace {
constexpr int32_t LAYER = 16;  // of everything that is drawn into the texture

// Makes a material that paints no colour and only writes its value into the stencil: 1 closes an
// area, 0 opens it. Shaders are registered by name, so the check adds each of the two just once,
// however many quads are made; the materials are separate objects.
MaterialPtr StencilMaterial(int32_t value) {
    Shader shader;
    shader.m_Name = value ? "StencilClose" : "StencilOpen";
    shader.m_ColorWrite = false;
    shader.m_StencilReference = value;
    shader.m_StencilPass = eStencilOp::REPLACE;
    if (!Shader::Find(shader.m_Name)) Shader::Add(shader);
    return std::make_shared<Material>(shader.m_Name);
}
}  // namespace

// Models draw only where the stencil is 0: the fill closes everything behind all of them, a slot's first quad opens its
// part, and its second one closes it again in front of its model.
void RenderTextureMan::Awake() {
    m_Instance = this;
    m_goCamera = SceneObject::Create("RenderTextureCamera", Owner());
    m_RenderTexture = std::make_shared<RenderTexture>(TEXTURE_SIZE, TEXTURE_SIZE, 24);
    m_Camera = m_goCamera->Add<Camera>([&](Camera& camera) {
        // Alpha 0 keeps everything around a model transparent in the image that shows the texture.
        camera.m_BackgroundColor = {0, 0, 0, 0};
        // The mask is a single bit, 1 << 16, so a model must be moved to this layer to be drawn
        // here.
        camera.m_CullingMask = 1u << LAYER;
        camera.m_Orthographic = true;
        camera.m_OrthographicSize = m_ScrSize;
        camera.m_Depth = -1000;
        camera.m_Target = m_RenderTexture;
        camera.SetEnabled(false);
    });
    m_goStencilFill = MakeQuad("StencilFill", 1);
    // At 230 the fill lies behind the first slot, which starts at 220. It has to be the farthest,
    // or it would close what a slot has opened.
    m_goStencilFill->SetLocalPosition({0, 0, 230});
    // The view reaches m_ScrSize to each side of its middle, so twice that covers it completely.
    m_goStencilFill->SetLocalScale({2 * m_ScrSize, 2 * m_ScrSize, 1});
    m_goStencilFill->SetActive(true);
    // Every slot gets a band of depth 10 units thick, and a higher index lies nearer: ID00 starts
    // at 220, ID01 at 210 and ID21 at 10. The bands must not overlap, or one slot's quads would
    // cut into another's model. More slots than these would soon push the depth below 0.
    for (size_t i = 0; i < m_RectObject.size(); ++i)
        m_RectObject[i] = {MakeQuad("StencilClear", 0), MakeQuad("StencilMask", 1), false, false,
                           220 - 10 * static_cast<float>(i)};
    m_goCanvas = SceneObject::CreateRect("Canvas", Owner());
    m_goCanvas->SetLayer(LAYER);
    // This canvas is drawn by the same camera and so ends up in the texture; it takes no raycasts,
    // since nobody touches it directly.
    m_goCanvas->Add<Canvas>([&](Canvas& canvas) {
        canvas.m_Camera = m_Camera;
        canvas.m_SortingLayer = eSortingLayer::CANVAS_LOW;
        canvas.m_Raycast = false;
    });
}

// The quad starts inactive, so an unused slot neither opens nor closes anything. Only the fill is
// switched on at once.
SceneObject* RenderTextureMan::MakeQuad(const char* name, int32_t stencil) {
    auto* object = SceneObject::Create(name, Owner());
    object->SetLayer(LAYER);
    object->SetActive(false);
    object->Add<MeshRenderer>([&](MeshRenderer& quad) {
        quad.m_Mesh = Mesh::Quad();
        quad.m_SharedMaterials = {StencilMaterial(stencil)};
    });
    return object;
}

// --- Slots

const RenderTextureMan::RenderSetting* RenderTextureMan::GetRenderSetting(TYPE type) const {
    // Catches a row too few or too many, but not two rows that have changed places.
    static_assert(std::size(m_Settings) == TYPE::FULL);
    // NONE and anything past FULL give null, and the callers turn that into a neutral result.
    return type > TYPE::NONE && type <= TYPE::FULL ? &m_Settings[type - 1] : nullptr;
}

// Returns x, y and depth for the model, and its scale in the fourth part. It changes nothing, so
// it can be asked for a slot that is not open.
Vec4 RenderTextureMan::GetPlace(TYPE type) const {
    auto* slot = GetRenderSetting(type);
    if (!slot) return {0, 0, 0, 1};
    // BATTLE_CARD0 has its centre at (128, 128), and with the offset (0, 56) its anchor is at
    // (128, 184).
    const Vec2 anchor = slot->rect.Center() + slot->offset;
    // Taking m_ScrSize off moves the origin from the texture's corner to the middle of the view.
    // The depth is one unit in front of the slot's opening quad: 219 for ID00, whose closing quad
    // is at 211. The scale follows the height alone, here 256 * 0.8 / TEX_BASE_SIZE, so a narrow
    // rectangle does not squeeze the model.
    return {GetScrSpaceX(anchor.x) - m_ScrSize, GetScrSpaceY(anchor.y) - m_ScrSize,
            m_RectObject[slot->drawrect].zpos - 1, slot->rect.height * slot->scale / TEX_BASE_SIZE};
}

// Opens the slot if it is free and returns the model's place either way. Repeated calls cost
// little, as the quads are laid out only once.
Vec4 RenderTextureMan::EnableDrawRect(TYPE type) {
    auto* slot = GetRenderSetting(type);
    if (!slot) return GetPlace(type);
    RectObject& band = m_RectObject[slot->drawrect];
    band.enable = true;
    // The exchange marks the slot as taken and tells whether it was already. If it was, the quads
    // and the owning type stay as they are, so a slot must be freed before another type's
    // rectangle can take effect.
    if (!std::exchange(band.active, true)) {
        const Vec2 centre{GetScrSpaceX(slot->rect.Center().x) - m_ScrSize,
                          GetScrSpaceY(slot->rect.Center().y) - m_ScrSize},
            size{GetScrSpaceX(slot->rect.width), GetScrSpaceY(slot->rect.height)};
        // The opening quad lies at the back of the band and the closing one 9 units nearer. For
        // ID05 that is 170 and 161, with the model at 169 between them, and ID06 begins at 160.
        for (auto [quad, z] : {std::pair(&band.clear, band.zpos), {&band.mask, band.zpos - 9}}) {
            (*quad)->SetLocalPosition({centre, z});
            (*quad)->SetLocalScale({size.x, size.y, 1});
            (*quad)->SetActive(true);
        }
        // Remembers who opened the slot, because only that type may close it through
        // DisableDrawRect.
        band.rt_type = type;
        m_Camera->SetEnabled(true);
    }
    return GetPlace(type);
}

// Can be called on a slot that is free already, and before Awake, when neither quads nor camera
// exist; hence the checks for null.
void RenderTextureMan::Free(RectObject& band) {
    band.enable = band.active = false;
    band.rt_type = TYPE::NONE;
    for (auto* quad : {&band.clear, &band.mask})
        if (*quad) (*quad)->SetActive(false);
    // Nobody looks at the texture.
    if (m_Camera && std::ranges::none_of(m_RectObject, &RectObject::active)) m_Camera->SetEnabled(false);
}
// A late call from a type that no longer owns the slot does nothing. If CARD_LARGE opened ID20,
// disabling STATUS_UNIT leaves it open although both rows name that slot.
void RenderTextureMan::DisableDrawRect(TYPE type) {
    auto* slot = GetRenderSetting(type);
    if (slot && m_RectObject[slot->drawrect].rt_type == type) Free(m_RectObject[slot->drawrect]);
}
// Frees every slot whoever owns it, which also stops the camera. This clears the way for a
// situation whose rows use the same slots with other rectangles.
void RenderTextureMan::InitDrawRect() {
    for (auto& band : m_RectObject) Free(band);
}

// Points the image at the type's part of the texture but does not open the slot; without
// EnableDrawRect no model is drawn there.
void RenderTextureMan::PasteRenderTexture(RawImageEx* image, TYPE type) {
    if (!image) return;
    // The alpha texture and the materials belong to whatever the image showed before and would be
    // applied to the model's picture as well.
    image->SetAlphaTexture(nullptr);
    image->m_MaterialMul = image->m_MaterialAdd = nullptr;
    image->SetMaterial(nullptr);
    image->SetTexture(m_RenderTexture);
    image->SetUvRect(GetUVRect(type));
}

// The rectangle as a part of the texture, for sampling. An unknown type gives the whole texture.
Rect RenderTextureMan::GetUVRect(TYPE type) const {
    auto* slot = GetRenderSetting(type);
    if (!slot) return {0, 0, 1, 1};
    const Rect& rect = slot->rect;
    return {GetTexSpaceU(rect.x), GetTexSpaceV(rect.y), GetTexSpaceU(rect.width), GetTexSpaceV(rect.height)};
}
// Unlike the other rectangles, this one holds its centre, measured from the middle of the texture,
// and then its size. If texture and table units were the same and the texture 1024 wide,
// BATTLE_SKILL would give 768 / 2 + 256 - 512 = 128 for x and y, and a size of 768.
Rect RenderTextureMan::GetDrawRect(TYPE type) const {
    auto* slot = GetRenderSetting(type);
    if (!slot) return {0, 0, 1, 1};
    Vec2 size{GetTexSpaceX(slot->rect.width), GetTexSpaceY(slot->rect.height)};
    float half = static_cast<float>(TextureSize) / 2;
    return {size.x / 2 + GetTexSpaceX(slot->rect.x) - half, size.y / 2 + GetTexSpaceY(slot->rect.y) - half, size.x,
            size.y};
}
// The first two parts are the corner as a fraction of the base size. The last two are the inverse
// of the size, so a smaller rectangle gives a larger factor: 128 wide gives twice that of 256.
// Unknown types get (0, 0, 1, 1), which changes nothing.
Vec4 RenderTextureMan::GetViewportRectBias(TYPE type) const {
    auto* slot = GetRenderSetting(type);
    if (!slot) return {0, 0, 1, 1};
    return {slot->rect.x / TEX_BASE_SIZE, slot->rect.y / TEX_BASE_SIZE, TEX_BASE_SIZE / slot->rect.width,
            TEX_BASE_SIZE / slot->rect.height};
}

// Switches the camera's object, not the camera's own enabled flag, which follows the slots. The
// two do not disturb each other: slots can be opened and freed while the texture is off, and
// drawing resumes with whatever is open then.
void RenderTextureMan::RenderTextureOff(bool render_texture_off) {
    m_RenderTextureOff = render_texture_off;
    if (m_goCamera) m_goCamera->SetActive(!render_texture_off);
}
