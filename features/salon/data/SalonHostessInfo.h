#pragma once
#include "features/salon/data/SalonNetData.h"

class Component;
class ImageBase;
class ModSpine;
class SceneObject;
class SkelPlayer;
class SpineColorCorrectionAnimator;
struct SkelPlaying;

// One hostess of the salon: what the server says about her, and her model with its faces and motions.
class SalonHostessInfo : public Object {
public:
    ENUM(eFACE_PAT, DEFAULT, Face_00_nml, Face_10_sml, Face_50_joy, Face_20_ang, Face_40_srw, Face_30_spr,
         Face_01_nml_blu, Face_11_sml_blu, Face_60_ser, un_used_00, un_used_01, un_used_02, un_used_03, un_used_04,
         un_used_05, Hide, Fade, NUM);
    ENUM(eMOTION_PAT, NONE, mot_00_wait, mot_01_wait_02, mot_10_joy, mot_11_joy02, mot_20_srw, mot_21_srw02, mot_30_tch,
         mot_31_tch02, mot_32_tch03, mot_10_joy_start, mot_10_joy_loop, mot_10_joy_end, mot_11_joy02_start,
         mot_11_joy02_loop, mot_11_joy02_end, mot_12_joy03_start, mot_12_joy03_loop, mot_12_joy03_end, mot_20_srw_start,
         mot_20_srw_loop, mot_20_srw_end, mot_21_srw02_start, mot_21_srw02_loop, mot_21_srw02_end, mot_22_srw03_start,
         mot_22_srw03_loop, mot_22_srw03_end, NUM);
    struct SpineAnimInfo {
        const char* m_Name;
        bool m_Loop;
    };
    struct MOTION_REQ {
        int32_t mot, face;
    };
    ENUM(eSpineStep, INIT, WAIT, MAIN);  // MAIN: she is there, or will never be

    explicit SalonHostessInfo(int32_t workIndex);  // in the salon's reply
    ~SalonHostessInfo() override;

    // --- The model
    bool InitSpine(SceneObject* modelTemplate);                // true: it is there
    bool InitSpineWait();                                      // true: it moves
    void InitToqSceneSpineTransform();                         // for the top screen
    void InitLectureSceneSpineTransform();                     // for the talk
    void SetDrawPosition(int32_t frontHostessId, float rowX);  // where the player has pulled the row
    void SpineDelete();

    // Asks for a motion with a face; it begins when the present one allows it. Answers the animation that will follow,
    // or none.
    std::string SpineMotion(int32_t motion, int32_t face);
    void SpineSkin(int32_t face);  // at once
    void UpdateMotionChange();     // once a frame while she is shown
    void SpineUpdateMain() { UpdateMotionChange(); }
    void AnimReset();
    bool FadeIn();  // a step; true: fully there
    bool FadeOut();

    void UpdateDesignate();
    int32_t Card() const { return SalonNetData::GetCardNum(m_HostessId); }
    int32_t GetLastFace() const { return m_LastFace; }
    std::string TouchHit() { return std::exchange(m_TouchHit, {}); }
    void SetTouchEnable(bool enable);  // of the model's images
    void SetWaitChange(bool change) { m_WaitChange = change; }
    bool MotTest() const { return m_MotTest; }
    static const char* FaceName(int32_t face);  // none: the look stays
    static const SpineAnimInfo& MotionInfo(int32_t motion);

    int32_t m_HostessId = -1;
    std::string m_Name, m_SpineId;  // the latter: of her model, as text
    int32_t m_Rank = 0, m_Level = 0, m_Intimacy = 0;
    bool m_Designate = false;  // she can be designated now
    int32_t m_Mood = SalonNetData::eMood::NORMAL, m_MoodPoint = 0;
    int32_t m_TopDrawNo = -1;  // her place on the top screen
    int32_t m_Attribute = 0;   // ParamSalonHostess::eAttribute
    std::string m_FontColor = "<color=#ffffff>";
    int32_t m_TalkNo = 0;  // her next scripted talk
    Ref<ModSpine> m_SpineModData;
    Ref<SkelPlayer> m_SpineSkeletonAnim;
    eSpineStep m_SpineStep = eSpineStep::INIT;
    std::function<void(SalonHostessInfo&)> m_UpdateSpine;  // once a frame: the top screen's work on her model
    float m_PositionScale = 1;

private:
    enum eListener { ANIM_END, UPDATE_BONES, FIRST_IN, LISTENER_NUM };
    void StopListening(eListener which);
    void Play(const char* name, bool loop, const char* skin = nullptr);
    bool HasClip(const std::string& name) const;
    bool Fade(float target);
    void Place(const std::string& place, float scale, float x = 0);
    void CallbackAnimEnd(const SkelPlaying& played);
    void OnUpdateBones();
    void FirstInUpdate();
    float BlinkSeconds() const;  // until the next one

    std::vector<MOTION_REQ> m_ActionReqList;
    std::vector<int32_t> m_LoopAnimChange;  // loops that wait for the present start to end
    float m_BlinkTime = 2, m_BlinkCloseTime = 0;
    bool m_AnimLoopEnd = false;  // a motion has ended since the last update
    std::string m_TouchHit;
    std::vector<Ref<ImageBase>> m_TouchImageList;
    std::vector<Ref<Component>> m_addedComponentList;
    int32_t m_WaitMotCount = 0;
    bool m_WaitChange = true;  // she varies her waiting by herself
    bool m_MotTest = false;    // her motions have a start, a loop and an end
    Ref<SpineColorCorrectionAnimator> m_TestSpineCCAnim;
    bool m_TestDotAnimFlag = false;  // shaded, as whoever stands behind
    int32_t m_Listeners[LISTENER_NUM]{};
    int32_t m_LastFace = eFACE_PAT::Face_00_nml;
};
