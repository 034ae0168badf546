#pragma once
#include "engine/base/Math.h"
#include "ui/GameUiObject.h"

class Camera;
class CameraAnimManager;
class GameUiSpine;
class Material;
class ParamChara;

// Says that a character's bond has grown. Its owner gives it the window and steps it.
class GameUiKizunaDialog : public Object {
public:
    ENUM(eStepAnim, NONE, LOAD_WAIT, IN_ANIM, TITLE_ANIM, CHARA_ANIM, CLOSE_ANIM, NUM);
    ENUM(eKizunaLevelUpText, CHARA_NAME, BEFORE_LEVEL, NEXT, NEXT_LV_POINT, UNLOCK_TEXT_1, UNLOCK_TEXT_2, UNLOCK_TEXT_3,
         UNLOCK_TEXT_4);

    // need_make_spine: it draws the character itself.
    GameUiKizunaDialog(Ptr<GameUiObject> ui_object, bool need_make_spine);
    ~GameUiKizunaDialog() override;
    void SetDispDialog(int32_t chara_id, int32_t point, GameUiObject::eCanvasType canvastype, bool release_fg);
    void SetDispDialog(int64_t dbid, GameUiObject::eCanvasType canvastype);
    void ContUpdate();  // once a frame
    void CallBackBtnLayout(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& e);
    void SetRelease();
    bool IsClose() const { return m_IsClose; }
    const Vec4& RtPos() const { return m_RtPos; }  // where the character is drawn
    int32_t UnitKizunaLevel() const { return m_UnitKizunaLevel; }
    RawImageEx* SpineRenderImage() const { return m_SpineRenderImage; }

private:
    void MakeSpine();
    void InitStart(GameUiObject::eCanvasType canvastype, bool fg1);
    void SetTexts(bool unlock);
    void ShowCharacter();
    void PlaceSpine();
    void PlayEffects(const char* to);

    static constexpr Vec3 m_RenderCameraPos{1000, 0, 0};
    Ptr<GameUiObject> m_UiObject;
    Ref<Camera> m_ObjCamera;
    Ptr<CameraAnimManager> m_CameraManager;
    Ptr<GameUiSpine> m_KizunaSpine;
    const ParamChara* m_UnitParam = nullptr;
    Ref<RawImageEx> m_SpineRenderImage;
    Vec4 m_RtPos;
    std::shared_ptr<Material> m_SpineMask;
    int32_t m_UnitKizunaLevel = 0;
    bool m_IsClose = true;
    eStepAnim m_StepAnim = eStepAnim::NONE;
};
