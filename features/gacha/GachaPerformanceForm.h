#pragma once
#include "features/gacha/GachaProduction.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class EffectObject;
class GachaStage;
class GameUiSpine;

// The rope with its bell and what is written beside it, the buttons, the flicker of a false start, and who breaks the
// glass.
class GachaBasePerformanceRes : public HomeResBase {
public:
    ENUM(eAnchorPos, cc, bc, tr, bc2, NUM);
    static constexpr int32_t SPINE_ID = 20, CONFIRM_CHARA = 1100000;
    static constexpr const char* GACHA_MORWICK_FILE_NAME = "gv_morwick";
    static constexpr int32_t GACHA_MORWICK_VOICE = 5;
    void ContLoad() override;
    bool IsResReady() override;
    void ContInit() override;
    void Destroy() override;
    void SpineDestroy();

    bool m_SpineFlg = false;  // somebody will break the glass
    std::array<Ptr<GameUiObject>, eAnchorPos::NUM> m_UiObject;
    std::array<Ptr<GameUiObject>, GachaProduction::NOISE_MAX_COUNT> m_Noise;
    Ptr<GameUiSpine> m_SpineObj;
    Ref<GachaStage> m_Stage;
};

// A draw from the drum's entry to the last lantern that has flown past, step by step; at eight moments a flicker may
// come between, or the glass may break, and then all goes on where it stopped. Also holds the buttons of the result.
class GachaPerformanceForm : public HomeForm<GachaBasePerformanceRes>, public MenuGachaPerformanceTypes {
public:
    ENUM(MODE, ANIM_WAIT, ANIM_START, ANIM_LEVER_SWITCH, ANIM_LEVER_SWITCH_RETURN, SWITCH_3D_WAIT, SWITCH_3D, CUTIN,
         CUTIN_02, TALOSK_SE_WAIT, SHAKE, SHOT_MIDST_2_WAIT, ANIM_CONFIRM, NOISE, CONFIRM_GLASS_CRACK, CONFIRM, RESULT,
         IDLE);
    static constexpr float BAR_ANIM_END_RATE = 0.5f;

    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    bool IsReady() const { return m_StepMain == eStepMain::CONT_WAIT; }

    void Start() { SetMode(MODE::ANIM_START); }  // the screen has been uncovered
    void Skip();                                 // to the board, or to the result
    // The glass breaks before the first lantern opens; answers whether it does.
    bool CheckResultConfirmEffectStart();
    void ShowPrompt(bool shown);
    void PerformanceEnd(bool again, bool againPossible);  // the buttons come in
    void SetButtonsActive(bool active);
    void Leave();
    MODE Mode() const { return m_Mode; }

    GachaProduction m_Production;
    std::function<void()> BoardFunc;       // the lanterns have landed, or that is skipped
    std::function<bool()> BeforeOpenFunc;  // the glass may break first, also for who skips the board
    std::function<void()> ConfirmEndFunc;  // it has broken
    std::function<void()> PerformanceEndFunc, ResultEndFunc, OnceAgainFunc;

private:
    using Timing = eConfirmProductionTiming;
    void SetMode(MODE mode);
    void Reach(Timing timing, MODE next);
    void TouchLever();
    void SetGachaBar(float pull);
    void StartCutin(const int32_t (&effects)[eEffectColor::NUM], int32_t color, const char* voice);
    void StartNoise();
    void EndNoise();
    bool IsGlassToCome() const;
    void StartConfirm();
    void GlassCrack();
    void Confirm();
    void EndConfirm();
    void ClearEffects();
    void PlayEffect(Ptr<EffectObject>& place, int32_t number);
    void CallBackBtnDecideLayout(eUiBtnType type);
    GameUiObject& Ui(GachaBasePerformanceRes::eAnchorPos which) const { return *m_Res->m_UiObject[which]; }

    MODE m_Mode = MODE::ANIM_WAIT, m_Next = MODE::IDLE;
    float m_Sec = 0;  // in this mode
    float m_BarAnimSetRate = 0, m_GlassCrackWaitTime = 0;
    int32_t m_TouchLebarY = 0, m_NoiseBufferNo = -1, m_NoiseCount = 0;
    bool m_IsTouch = false, m_GlassFollows = false, m_ConfirmEffectCheckFlg = false, m_OverBoard = false;
    Ptr<EffectObject> m_ShockWave, m_Cutin;
    std::vector<Ptr<EffectObject>> m_GlassCrack;
    std::array<size_t, 3> m_CrackPlaces{0, 1, 2};  // in the order of the cracks
};
