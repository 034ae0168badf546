#pragma once
#include <array>

#include "engine/render/RenderTexture.h"
#include "engine/scene/Component.h"

class Camera;
class RawImageEx;

// Many characters share one texture: a screen claims a place in it, puts its model where the claim says, and shows that
// part of the texture in its layout.
class RenderTextureMan : public Component {
public:
    static constexpr float TEX_BASE_SIZE = 1024;
    static constexpr int32_t TEXTURE_SIZE = 1024;
    ENUM(SITUATION, BATTLE, GVG_FRONT, EDIT_QUEST_PARTY, EDIT_GVG_PARTY, CARD_SMALL, CARD_LARGE, KIZUNA, SOUL_BORAD,
         CARD_VIEWER, EV_CIRCLING, FULL);
    ENUM(DRAWRECT, ID00, ID01, ID02, ID03, ID04, ID05, ID06, ID07, ID08, ID09, ID10, ID11, ID12, ID13, ID14, ID15, ID16,
         ID17, ID18, ID19, ID20, ID21, NUM);
    ENUM(TYPE, NONE, BATTLE_CARD0, BATTLE_CARD1, BATTLE_CARD2, BATTLE_CARD3, BATTLE_CARD4, BATTLE_SKILL, KIZUNA,
         GVG_BTL_FRONT_CARD_AT0, GVG_BTL_FRONT_CARD_AT1, GVG_BTL_FRONT_CARD_AT2, GVG_BTL_FRONT_CARD_AT3,
         GVG_BTL_FRONT_CARD_AT4, GVG_BTL_FRONT_CARD_DF0, GVG_BTL_FRONT_CARD_DF1, GVG_BTL_FRONT_CARD_DF2,
         GVG_BTL_FRONT_CARD_DF3, GVG_BTL_FRONT_CARD_DF4, GVG_BTL_FRONT_CUTIN0, GVG_BTL_FRONT_CUTIN1,
         EDIT_QUEST_PARTY_CARD0, EDIT_QUEST_PARTY_CARD1, EDIT_QUEST_PARTY_CARD2, EDIT_QUEST_PARTY_CARD3,
         EDIT_QUEST_PARTY_CARD4, EDIT_QUEST_PARTY_CARD5, EDIT_QUEST_PARTY_CARD6, EDIT_QUEST_PARTY_CARD7,
         EDIT_QUEST_PARTY_CARD8, EDIT_QUEST_PARTY_CARD9, EDIT_GVG_PARTY_CARD_AT00, EDIT_GVG_PARTY_CARD_AT01,
         EDIT_GVG_PARTY_CARD_AT02, EDIT_GVG_PARTY_CARD_AT03, EDIT_GVG_PARTY_CARD_AT04, EDIT_GVG_PARTY_CARD_DF00,
         EDIT_GVG_PARTY_CARD_DF01, EDIT_GVG_PARTY_CARD_DF02, EDIT_GVG_PARTY_CARD_DF03, EDIT_GVG_PARTY_CARD_DF04,
         EDIT_GVG_PARTY_CARD_AT10, EDIT_GVG_PARTY_CARD_AT11, EDIT_GVG_PARTY_CARD_AT12, EDIT_GVG_PARTY_CARD_AT13,
         EDIT_GVG_PARTY_CARD_AT14, EDIT_GVG_PARTY_CARD_DF10, EDIT_GVG_PARTY_CARD_DF11, EDIT_GVG_PARTY_CARD_DF12,
         EDIT_GVG_PARTY_CARD_DF13, EDIT_GVG_PARTY_CARD_DF14, CARD_SMALL0, CARD_SMALL1, CARD_SMALL2, CARD_SMALL3,
         CARD_SMALL4, CARD_SMALL5, CARD_SMALL6, CARD_SMALL7, CARD_SMALL8, CARD_SMALL9, CARD_SMALL10, CARD_LARGE,
         STATUS_UNIT, STATUS_PLAYER, STATUS_FRIEND, SOUL_BOARD, CARD_VIEWER, EV_CIRCLING_AREA, FULL);
    static_assert(TYPE::FULL == 68 && TYPE::KIZUNA == 7 && TYPE::SOUL_BOARD == 65);
    struct RenderSetting {
        SITUATION situation;
        TYPE type;
        Rect rect;  // texels, from the lower left
        DRAWRECT drawrect;
        Vec2 offset;
        float scale;
    };

    static RenderTextureMan* Instance() { return m_Instance; }
    // Where the character's anchor goes (x, y, z) and how large it is (w).
    Vec4 GetPlace(TYPE type) const;
    Vec4 EnableDrawRect(TYPE type);  // the same, and the place is taken
    void DisableDrawRect(TYPE type);
    void InitDrawRect();
    void PasteRenderTexture(RawImageEx* image, TYPE type);
    Rect GetUVRect(TYPE type) const;
    float GetRectScale(TYPE type) const { return GetUVRect(type).height; }
    Rect GetDrawRect(TYPE type) const;
    Vec4 GetViewportRectBias(TYPE type) const;
    const RenderSetting* GetRenderSetting(TYPE type) const;
    void RenderTextureOff(bool render_texture_off);
    float GetScrSpaceX(float posx) const { return m_ScrSize * posx * 2 / TEX_BASE_SIZE; }
    float GetScrSpaceY(float posy) const { return m_ScrSize * posy * 2 / TEX_BASE_SIZE; }
    float GetTexSpaceU(float x) const { return x / TEX_BASE_SIZE; }
    float GetTexSpaceV(float y) const { return y / TEX_BASE_SIZE; }
    float GetTexSpaceX(float posx) const { return static_cast<float>(TextureSize) * posx / TEX_BASE_SIZE; }
    float GetTexSpaceY(float posy) const { return static_cast<float>(TextureSize) * posy / TEX_BASE_SIZE; }
    RenderTexturePtr GetTexture() const { return m_RenderTexture; }
    Camera* GetRenderCamera() const { return m_Camera; }
    SceneObject* BgCanvas() const { return m_goCanvas; }
    void Awake() override;

    int32_t TextureSize = TEXTURE_SIZE;

private:
    // One layer of depth, from which a slot cuts its own part with two quads.
    struct RectObject {
        Ref<SceneObject> clear, mask;
        bool enable = false, active = false;
        float zpos = 0;
        TYPE rt_type = TYPE::NONE;
    };
    static const RenderSetting m_Settings[];
    SceneObject* MakeQuad(const char* name, int32_t stencil);
    void Free(RectObject& band);

    static inline Ref<RenderTextureMan> m_Instance;
    Ref<SceneObject> m_goCamera, m_goCanvas, m_goStencilFill;
    Ref<Camera> m_Camera;
    RenderTexturePtr m_RenderTexture;
    std::array<RectObject, DRAWRECT::NUM> m_RectObject;
    float m_ScrSize = 5;  // half the height that the camera sees
    bool m_RenderTextureOff = false;
};
