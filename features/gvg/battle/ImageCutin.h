#pragma once
#include "engine/base/Math.h"
#include "ui/GameUiSpine.h"

class GameUiObject;

// Puts a character into its place of the shared texture, by what its model's data say of its foot, its face and so on
// (GameParamSpine::eKindType).
void PlaceInTexture(GameUiSpine& spine, RenderTextureMan::TYPE place, int32_t spineID, int32_t kind);

// A character in a picture of a layout: it waits, and strikes once when it comes into sight. There are two, each with
// its own place in the shared texture.
class ImageCutin : public Object {
public:
    explicit ImageCutin(int32_t id) : m_ID(id) {}
    void RequestLoad(int32_t charaID, RawImageEx* image, bool isDamage = false);
    // Puts the character into "layer" of a plate; its edges fade into the plate.
    void Show(int32_t charaID, GameUiObject& plate, const std::string& image = "layer",
              const std::string& parent = "res_ch_b_003001", const std::string& material = "Layout/m_gvg/FadeEdgeGvG");
    void Update();                              // once a frame
    bool IsReady() const { return m_IsReady; }  // also when there is no such character: nobody is seen then
    void SetPause(bool pause) { m_Pause = pause; }
    void SetActive(bool flag);
    void Release();

private:
    const int32_t m_ID;
    Ptr<GameUiSpine> m_Spine;
    int32_t m_SpineID = 0;
    bool m_IsReady = true, m_Pause = false, m_WillAttack = false;
};

// A character's model free in the scene, hidden until its user enables it.
class ModSpineObject : public Object {
public:
    static constexpr int32_t LAYER = 15;
    void ModSpLoadStart(int32_t charaID);
    void ModSpLoadStartModelID(int32_t modelID);
    void UpdateLoad();  // once a frame
    bool ModSpIsLoadComplete() const { return !m_IsLoading; }
    void ModSpEnable(bool flag);
    void Release();
    ModSpine* SpineMod() const { return m_SpineMod; }
    int32_t SpineNo() const { return m_SpineNo; }

private:
    void Start(int32_t modelID);
    std::string m_AssetName, m_PrefabName;
    int32_t m_SpineNo = 0, m_LoadFailures = 0;
    Ref<ModSpine> m_SpineMod;
    bool m_IsLoading = false;
};
