#pragma once
#include <map>

#include "engine/canvas/CanvasRect.h"
#include "framework/screen/GameUpdateTypes.h"
#include "framework/screen/UiButtonTypes.h"

class AbsoluteLayout;
class CanvasText;
class Layout;
class LayoutUGUIHitOnly;
class LayoutUGUIRuntime;
class RawImageEx;
class Texture;
class UiPasteTextMarking;
class UiTexture;
class ViewBase;

struct GameUiObjectTypes {
    ENUM(AnchorPosition, CENTER_CENTER, RIGHT_CENTER, LEFT_CENTER, CENTER_TOP, CENTER_BOTTOM, RIGHT_TOP, RIGHT_BOTTOM,
         LEFT_BOTTOM, LEFT_TOP, FIT, AUTO);
    ENUM(PoolType, None = -1, Resident, Scene, MaxCount);
    using eCanvasType = GameUpdateTypes::eCanvasType;
};

// The element from which every screen, window and list cell is built: one layout with its texts, pictures, buttons and
// animations. What is asked for by a name that it lacks does nothing and answers none, false or 0.
class GameUiObject : public Object, public GameUiObjectTypes {
public:
    using Name = const std::string&;
    using AnimEnd = std::function<void()>;
    static constexpr Vec2 VECTOR2_CENTER{0.5f, 0.5f};

    // --- Making and placing. `raycast` false: only the faces of buttons take touches.
    static Ptr<GameUiObject> Create(const std::string& path, eCanvasType layer, bool raycast = false,
                                    AnchorPosition anchorPos = AnchorPosition::CENTER_CENTER,
                                    bool scrAdjustScaleFlg = false, bool scrAdjustScaleWidthFlg = false,
                                    PoolType poolType = PoolType::None, bool useChache = true);
    static Ptr<GameUiObject> CreateNoChache(const std::string& path, eCanvasType layer, bool raycast = false,
                                            AnchorPosition anchorPos = AnchorPosition::CENTER_CENTER,
                                            bool scrAdjustScaleFlg = false, bool scrAdjustScaleWidthFlg = false,
                                            PoolType poolType = PoolType::None);
    // From an asset bundle; the setter runs at once when the pool has one, and never when the bundle lacks it.
    static void Create(std::function<void(Ptr<GameUiObject>)> setter, const std::string& abName, eCanvasType layer,
                       bool raycast = false, AnchorPosition anchorPos = AnchorPosition::CENTER_CENTER,
                       bool scrAdjustScaleFlg = false, bool scrAdjustScaleWidthFlg = false,
                       PoolType poolType = PoolType::None, bool useChache = true);
    static Ptr<GameUiObject> Create(SceneObject* templateObject, eCanvasType layer, bool raycast = false,
                                    AnchorPosition anchorPos = AnchorPosition::CENTER_CENTER,
                                    bool scrAdjustScaleFlg = false, bool scrAdjustScaleWidthFlg = false);
    static void Prepare(const std::string& path, PoolType poolType, int32_t num = 1);
    void SetCanvasType(eCanvasType layer);
    void AnchorPosSet(AnchorPosition anchorPos);
    void SetRelease();  // back to its pool, or destroyed
    void ForceRelease();
    bool ChkInitLayout() const;  // wait for it before filling texts and pictures
    void SetLayout(Layout* layout);
    static void GetSafeAreaEx(float& x, float& y, float& width, float& height);

    UiMenuBase* UiBase() const { return m_UiBase; }
    LayoutUGUIRuntime* UguiRuntime() const { return m_UguiRuntime; }
    SceneObject* Root() const { return m_Root; }
    const std::vector<Ref<UiButtonAnimeBase>>& ButtonList() const { return m_ButtonList; }

    // --- Pictures, by the name of the view and of those above it
    RawImageEx* GetRawImageEx(Name layer_name, Name parent_name = {}, Name parent_name2 = {});
    RawImageEx* GetRawImageEx3(Name layer_name, Name parent_name = {}, Name parent_name2 = {}, Name parent_name3 = {});
    RawImageEx* GetTexture(Name layer_name, Name parent_name = {});
    void SetTextureSlice(Name layer_name, Name slice_name, Name parent_name = {}, Name parent_name2 = {});
    void SetTextureChange(Name layer_name, std::shared_ptr<Texture> image, Name parent_name = {},
                          Name parent_name2 = {});
    void SetTextureChange(Name layer_name, UiTexture* tex, Name slice_name, Name parent_name = {});
    void SetTextureChange(Name layer_name, Name texture_name, Name slice_name, Name parent_name = {},
                          Name parent_name2 = {});
    void SetRaycastTarget(Name layer_name, bool fg1, Name parent_name1 = {}, Name parent_name2 = {});
    void SetImageDisp(Name layer_name, bool disp, Name parent_name = {}, Name parent_name2 = {});
    Vec3 GetImageWorldPos(Name layer_name, Name parent_name = {}, Name parent_name2 = {});

    // --- Views, by their extended id
    ViewBase* GetViewbase(Name exid, Name parent_exid = {});
    AbsoluteLayout* GetAbsoluteLayer(Name exid, Name parent_exid = {});
    void SetLayerDisp(Name exid, bool disp, bool use_exid = true, Name parent_exid = {});
    bool GetLayerDisp(Name exid, bool use_exid = true, Name parent_exid = {});
    void SetLayerColor(Name exid, const Color& col, Name parent_exid = {});
    void GetLayerPos(float& x, float& y, Name exid, Name parent_exid = {});
    void GetLayerCenterPos(float& x, float& y, Name exid, Name parent_exid = {});
    Vec3 GetLayerWorldPos(Name exid, Name parent_exid = {});
    Vec2 GetLayerAppPos(Name exid);  // where it is seen, in 1334 x 750 from the upper left

    // --- Texts
    void SetText(int32_t textno, Name textdata);
    void SetText(int32_t textno, int32_t intdata);
    CanvasText* GetText(int32_t textno);
    int32_t GetTextCount();
    void SetTextBestFit(int32_t textno, bool fit, int32_t size_max = 0, int32_t size_min = 0);
    void SetBtnText(eUiBtnType btn, Name textdata);
    void SetBtnText2(eUiBtnType btn, Name textdata);
    CanvasText* GetBtnText(eUiBtnType btn);
    UiPasteTextMarking* GetTextView(Name layer_name, Name parent_name = {});
    void SetGradientColor(bool enable, Name layer_name, Name parent_name = {});
    void SetOutline(bool enable, Name layer_name, Name parent_name = {});

    // --- Buttons and touch
    UiButtonAnimeBase* GetButton(eUiBtnType btn);
    UiButtonAnimeBase* GetButton(Name path);  // "/window/ok"
    void SetButtonCallbackAll(UiButtonHandler onInitLayout, UiButtonHandler onAnimEnd, UiButtonHandler onClick,
                              int32_t id = 0);
    void AfterClick(UiButtonHandler handler) { SetButtonCallbackAll({}, std::move(handler), {}); }  // when it has moved
    void OnClick(UiButtonHandler handler) { SetButtonCallbackAll({}, {}, std::move(handler)); }     // at once
    void ResetButtonCallback();
    void SetButtonEnableTouch(eUiBtnType btn, bool enable);
    void SetButtonEnableTouchAndGray(eUiBtnType btn, bool enable);
    void SetButtonForceOff(eUiBtnType btn, bool enable);  // at rest even if it was pressed, or greyed and untouchable
    void SetButtonVisible(eUiBtnType btn, bool visible);
    void SetButtonUseEventCueue(bool use_event_cueue);
    void SetBtnRaycastTarget(Name btn_name, bool fg1);
    void SetRaycastTargetOffOtherButton();
    // For a while: the states before are kept and come back.
    void SetRaycastTargetTempOff();
    void SetRaycastTargetTempRecover();
    void SetRaycastTargetTemp(bool on) { on ? SetRaycastTargetTempRecover() : SetRaycastTargetTempOff(); }
    void SetButtonTouchEnableTempOff();
    void SetButtonTouchEnableTempRecover();

    // --- Other elements inside this one
    void SetAddLayout(Name layer_name, GameUiObject* child, Name parent_name = {}, Name parent_parent_name = {});
    void RemoveLayout(Name layer_name, GameUiObject* child, Name parent_name = {});
    void SetAddView(GameUiObject* child, Name exid, Name parent_exid = {});
    void SetRemoveView(GameUiObject* child, Name exid, Name parent_exid = {});

    void SetActive(bool active);
    bool GetActive() const;
    void SetObjectLocalPos(float x1, float y1);  // a point of the screen, pixels from the upper left
    void SetInitObjectLocalPos();
    void SetCallbackInitLayout(UiMenuHandler callback, int32_t id = 0);
    void SetCallbackUpdate(UiMenuHandler callback);

    // --- Animations of a layer: all below it, or (sibling) all beside it
    void SetLayerAnime(AbsoluteLayout* abs, Name label_start, Name label_end, bool loop, AnimEnd on_all_anim_end = {});
    void SetLayerAnime(Name exid, Name label_start, Name label_end, bool loop, Name parent_exid = {},
                       AnimEnd on_all_anim_end = {});
    void SetLayerAnime(AbsoluteLayout* abs, float start_sec, float end_sec, bool loop, AnimEnd on_all_anim_end = {});
    void SetLayerAnime(Name exid, float start_sec, float end_sec, bool loop, Name parent_exid = {},
                       AnimEnd on_all_anim_end = {});
    void SetSibilingLayerAnime(AbsoluteLayout* abs, Name label_start, Name label_end, bool loop,
                               AnimEnd on_sibling_anim_end = {});
    void SetSibilingLayerAnime(Name exid, Name label_start, Name label_end, bool loop, Name parent_exid = {},
                               AnimEnd on_sibling_anim_end = {});
    void SetSibilingLayerAnime(AbsoluteLayout* abs, float start_sec, float end_sec, bool loop,
                               AnimEnd on_sibling_anim_end = {});
    void SetSibilingLayerAnime(Name exid, float start_sec, float end_sec, bool loop, Name parent_exid = {},
                               AnimEnd on_sibling_anim_end = {});
    // Stands still at a fraction of the way between two labels.
    void SetSibilingLayerAnimeLabelPer(Name exid, Name label_start, Name label_end, float per, Name parent_exid = {},
                                       AnimEnd on_sibling_anim_end = {});
    void SetSibilingLayerAnimCount(Name exid, Name label, Name parent_exid = {});
    void SetAnimeSpeed(float speed);
    bool ChkLayerAnimePlaying(Name exid, Name parent_exid = {});
    bool ChkLayerAnimePlayingSibling(Name exid, Name parent_exid = {});
    float GetAnimeCount(Name exid, Name parent_exid = {});
    float GetAnimeLabelKeyFrame(Name exid, Name label, Name parent_exid = {});

    // Starts when the layer's present animation has stopped; ContTaskUpdate once a frame.
    void SetLayerNextAnime(Name exid, Name label_start, Name label_end, bool loop, Name parent_exid = {});
    void SetSibilingLayerNextAnime(Name exid, Name label_start, Name label_end, bool loop, Name parent_exid = {});
    void ContTaskUpdate();
    void SetNextAnimeClearAll();

    // --- The element's way in and out
    void SetInOutLayer(Name exid, Name parent_exid = {});
    void SetInOutAnime(Name label_start, Name label_end, bool loop = false);
    void SetInOutAnimWaitReq();
    void SetInOutAnimInReq();
    void SetInOutAnimOutReq();
    void SetInOutAnimReq(Name label_start, Name label_end, bool loop = false);
    bool ChkInOutAnimPlayingAll();
    bool ChkInOutAnimOutComp();

    std::string m_path;  // under which it belongs to a pool
    PoolType m_poolType = PoolType::None;
    const std::string& path() const { return m_path; }
    PoolType poolType() const { return m_poolType; }
    void ResetScale();  // to one, where the safe area had shrunk it

private:
    struct AutoAnchorParam {
        const char* pattern;
        AnchorPosition anchorPosition;
        bool isScrAdjustScale;
    };
    static const AutoAnchorParam AUTO_ANCHOR_PARAM_ARRAY[];
    struct NextAnim {
        Ref<AbsoluteLayout> m_AbLayout;
        std::string m_LabelStart, m_LabelEnd;
        bool m_LoopFg, m_SibilingFg;
    };
    // How an element is to stand, as Create got it.
    struct Placing {
        eCanvasType layer;
        bool raycast;
        AnchorPosition anchorPos;
        bool scrAdjustScaleFlg, scrAdjustScaleWidthFlg;
    };
    static Ptr<GameUiObject> Reuse(const std::string& key, PoolType poolType, const Placing& placing);
    void CommonConstructor(SceneObject* root, Placing placing);
    float Place(const Placing& placing);  // answers how much the safe area shrinks it
    void ReInitialize();
    void CollectButtons();
    const AutoAnchorParam& AutoAnchor() const;
    void AdjustScrollAreas(float factor, bool height, bool width);
    const std::vector<Ref<RawImageEx>>& Images();
    const std::vector<Ref<LayoutUGUIHitOnly>>& HitAreas();
    template <class F>
    void ForImages(std::initializer_list<const std::string*> names, F act);
    ViewBase* FindView(Name id, bool use_exid, Name parent_exid);
    void AddNextAnim(Name exid, Name label_start, Name label_end, bool loop, Name parent_exid, bool sibiling);

    Ref<UiMenuBase> m_UiBase;
    Ref<LayoutUGUIRuntime> m_UguiRuntime;
    Ref<SceneObject> m_Root;
    std::vector<Ref<RawImageEx>> m_RawImageList;
    std::vector<Ref<UiButtonAnimeBase>> m_ButtonList;
    std::map<std::string, Ref<UiButtonAnimeBase>> m_ButtonMap;
    std::vector<Ref<LayoutUGUIHitOnly>> m_HitOnlyList;
    std::vector<NextAnim> m_NextAnimList;
    std::vector<Ref<UiPasteTextMarking>> m_TextViewList;
    std::vector<bool> m_RaycastTargetTemp1, m_RaycastTargetTemp2, m_ButtonTouchEnableTemp;
    bool m_RaycastTargetTempFg = false, m_ButtonTouchEnableTempFg = false;
    bool m_HasImageList = false, m_HasHitOnlyList = false;
};
