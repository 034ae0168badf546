#pragma once
#include "data/master/EffectParam.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Listeners.h"
#include "framework/sys/Singleton.h"
#include "presentation/EffectSetting.h"

// One live effect. Who asked for it may keep it to move, pause, hide or end it.
class EffectObject : public Object {
public:
    bool ChkAlive() const;
    bool ChkObjNotNull() const { return m_ObjEffect; }
    void SetEraseReq() { m_EraseReq = true; }
    void SetDestroy();  // at once
    // Of this effect or one of its objects, until the service's next step; SetPlaySpeed(factor) lasts.
    void SetPlaySpeed(float speed, SceneObject* obj);
    void SetPlaySpeed(float factor) { m_PlaySpeed = factor; }
    void SetForcedDispClearReq(bool fg1);  // hidden; it does not end meanwhile
    bool ForcedDispClearReq() const { return m_ForcedDispClearReq; }
    void SetPos(float x1, float y1, float z1);  // below the root of the effects
    void SetLayer(int32_t layer) { SetLayer(m_ObjEffect, layer); }
    static void SetLayer(SceneObject* obj, int32_t layer);

    Ref<SceneObject> m_ObjEffect;
    float m_PlaySpeed = 1;
    bool m_EraseReq = false, m_ForcedDispClearReq = false;
    Listeners<EffectObject*> onFinished;  // it has ended by itself
};

// Effects that belong to no layout: made from templates, drawn on the layer that was asked for, gone when they have
// finished. Places on the canvas count in 1334 x 750 from the upper left.
class EffectManager : public SingletonPersistentBehaviour<EffectManager> {
public:
    static constexpr const char* FULL_NAME = "EffectManager";
    static constexpr int32_t SET_LAYER_CANVAS = 10, SET_LAYER_ON_3D = 11, SET_LAYER_UNDER_3D = 9, SET_LAYER_SPINE = 15,
                             SET_LAYER_FADE = 12;
    ENUM(eStepInit, START, OTHER_EFFECT_START, OTHER_EFFECT_WAIT, OTHER_EFFECT_INIT, CARD_EFFECT_START,
         CARD_EFFECT_WAIT, CARD_EFFECT_INIT, NUM);
    ENUM(eEffectLayer, CANVAS_UI_OVER, CANVAS_UI_UNDER, SPINE_UNDER, MODEL_3D_OVER, MODEL_3D_UNDER, NUM);
    using Effect = Ptr<EffectObject>;  // none when the number has no template

    static Effect SetEffectReq(int32_t eff_no, Vec3 pos, const Quat& rot = {}, float scale = 1, bool low = false);
    static Effect SetEffectReqSpine(int32_t eff_no, Vec3 pos, const Quat& rot = {});
    static Effect SetEffectReqOnCanvas(int32_t eff_no, float posx, float posy, float euler = 0, float scale = 1,
                                       bool low = false, bool top = false);
    static Effect SetEffectReqUnderCanvas(int32_t eff_no, float posx, float posy, float euler = 0, float scale = 1);
    static Effect SetEffectReqOnFade(int32_t eff_no, float posx, float posy, float euler = 0, float scale = 1,
                                     bool low = false, bool top = false);
    static Effect SetEffectReqCanvas(int32_t eff_no, float posx, float posy, int32_t layer, float euler = 0,
                                     float scale = 1);
    static void SetEffectPosOnCanvas(EffectObject* obj, float posx, float posy);
    static void ConvFromCanvasToEffectPos(float& retx, float& rety, float& retz, float posx, float posy);

    static void SetEffectDeleteAll();
    static void SetEffectSpeed(float speed) { m_EffectSpeed = speed; }
    static void SetForcedDispClearAllReq(bool fg1);  // those that live now
    static bool GetForcedDispClearAllFg() { return m_ForcedDispClearAllFg; }

    static bool InitEffectParamAll();      // a step a call, until it answers true
    static void SetEffectParamRestart() {  // the table is a new one
        m_InitEffectParamFg = m_InitEffectGachaFg = false;
        m_StepInit = eStepInit::START;
    }
    static bool InitGachaEffectParamAll();
    static void SetGachaEffectRelease();

    static SceneObject* GetEffectObject(int32_t eff_no);
    static int32_t GetEffectNoFromEffectName(const std::string& name);  // -1 = none
    static SceneObject* GetSpineEffectPrefab(const std::string& name);
    static SpineEffectSetting::FrameData GetFrameData(const std::string& name);  // the first for an unknown name

    static inline auto& m_EffectParam = EffectParam::Table;
    static inline std::shared_ptr<const EffectSetting> m_OtherEffectSetting;
    static inline std::shared_ptr<const SpineEffectSetting> m_SpineEffectSetting;
    static inline float m_EffectSpeed = 1;
    static inline bool m_InitEffectParamFg = false, m_InitEffectGachaFg = false, m_ForcedDispClearAllFg = false;
    static inline eStepInit m_StepInit = eStepInit::START;

    void Awake() override;
    void Update() override;
    void OnDestroy() override;
    const std::vector<Effect>& ObjectList() const { return m_ObjectList; }

private:
    struct Request {
        Vec3 pos;
        Quat rot;
        float scale = 1;
        int32_t layer = -1;  // -1: the template's own
        bool low = false;
    };
    static Effect Make(int32_t eff_no, const Request& request);
    static Request OnCanvas(float posx, float posy, float euler, float scale, int32_t layer, bool low);
    SceneObject* EffectRoot();

    Ref<SceneObject> m_EffectRoot;
    std::vector<Effect> m_ObjectList;  // in the order in which they were made
};
