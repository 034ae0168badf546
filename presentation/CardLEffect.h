#pragma once
#include "presentation/CardLook.h"
#include "presentation/RenderTextureMan.h"

class AssetBundleHandle;
class CardLSpineParent;
class GameUiSpine;
class SkelPlayer;

// What moves on a large card: its background behind the model, and, for characters that have a look of their own, two
// shaders that follow the clock and the model's skeleton.
class CardLEffect : public Object, public CardLook {
public:
    using Slot = RenderTextureMan::TYPE;
    ENUM(eShaderTextureType, TEXTURE_OFF, TEXTURE_TRANS, TEXTURE_ROT, TEXTURE_POL);

    static std::string BundleName(int32_t spineId);
    static bool HasLook(int32_t spineId);
    static void Prepare();  // once, before the first look is loaded
    static TexturePtr TextureIn(const std::string& bundle, const std::string& name);

    CardLEffect(RawImageEx* image, Slot type);
    void CreateBgMesh();
    SceneObject* CardBg() const { return m_CardBg; }
    void ShowBg(RawImageEx* picture);  // behind the model

    // For a model that stands in its place. `shown` is told when the picture can be seen.
    void CardSpineSet(GameUiSpine* spine, int32_t spineId, std::function<void()> shown = {});
    void CardUpdate();
    void CardSettingRelease();
    bool IsSet() const { return m_CardSetting != nullptr; }
    void ResetClock() { shader_time = 0; }

    Ref<RawImageEx> m_Image;
    Ref<SceneObject> m_CardBg, m_CardEffectParent;
    Ref<SkelPlayer> m_SkeletonAnim;
    MaterialPtr m_CardMat, m_BgMat;

protected:
    const SpineParentBase* Skeleton() const override;
    const Camera* Eye() const override;
    const SkelPose* Pose() const override;
    TexturePtr FindTexture(const std::string& name) const override;

private:
    void CardSettingSet();

    Slot m_Type;
    Ref<GameUiSpine> m_Spine;
    Ptr<AssetBundleHandle> m_Handle;
    std::string m_BundleName;
    int32_t m_LoadCount = 0;
};
