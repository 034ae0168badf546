#pragma once
#include <map>

#include "engine/base/Base.h"

class GameUiEventScriptMain;
class GameUiObject;
class Material;
class RawImageEx;
class UiDLTexture;

// The picture that slides in over a story scene, with the veil behind it.
class GameUiEventScriptInsert {
public:
    explicit GameUiEventScriptInsert(GameUiEventScriptMain& main) : m_Main(main) {}
    void WorkInit();
    void Release();
    void Update();  // load and shake

    void InitInsertLayout(GameUiObject* insert, GameUiObject* mask);
    void BgInsertIn(int32_t number);
    void BgInsertChange(int32_t number);  // another picture in its place
    bool IsInsertLoaded() const { return !m_InsertTextureUpdate; }
    void BgInsertOut();
    void BgInsertShake(float speed, float seconds);
    void InsertMask(int32_t state);

    bool m_InsertInAnim = false;  // the next picture slides in
    void InitInsertTextureLoad(int32_t number);

private:
    void InsertTextureLoad();
    void InsertShakeUpdate();

    GameUiEventScriptMain& m_Main;
    Ptr<GameUiObject> m_InsertBgObject, m_InsertMaskObject;
    std::map<int32_t, Ptr<UiDLTexture>> m_UiDlTexInsertList;
    bool m_InsertTextureUpdate = false;
    int32_t m_InsertTexNo = 0;
    float m_InsertShakeTime = 0;
};

// Tints the characters, the backgrounds or the whole screen of a story scene.
class GameUiEventScriptColor {
public:
    ENUM(eColorTarget, ALL, CHARACTER, BG, NUM);

    explicit GameUiEventScriptColor(GameUiEventScriptMain& main) : m_Main(main) {}
    void WorkInit() { m_ColorType = m_ColorTarget = 0; }
    void ContShaderLoad();
    void CreateColorFilter(GameUiObject* cockpit);
    void ChangeColorType(int32_t type, int32_t target, int32_t id);  // id -1: every character
    void ChangeMaterial_All();
    void ChangeMaterial_Chara(int32_t id);
    void ChangeMaterial_Bg();

    int32_t m_ColorType = 0, m_ColorTarget = 0;  // type: of GameEventScriptDefine::eColorShader

private:
    std::shared_ptr<Material> ColorMaterial();  // of characters and backgrounds; none: as they are
    GameUiEventScriptMain& m_Main;
    Ref<RawImageEx> m_AllColorChange;
    std::shared_ptr<Material> m_MatColChange, m_MatColChange2;
};
