/*
 * Lists the layouts of the battle screen in one table and declares the store that holds them
 * together with figures, pictures and cameras. The table is a macro that is expanded twice: here
 * its names become the ePart values, and in the source file its other columns become the data from
 * which the layouts are made, slid and shown. Forms reach a layout by its ePart and the rest
 * through the public members. Those are filled during loading, so they are for use once
 * ContLoadPart has returned true and IsResReady agrees.
 */
#pragma once
#include <array>

#include "features/gvg/battle/ImageCutin.h"
#include "ui/home/HomeResBase.h"

class Camera;
class GvGBtlStage;
class UiDLTexture;

// Every layout of the battle screen once: name, file, canvas, anchor, how it slides with the others, and when it is
// there. HUD: hidden while the player raids. START: hidden during the opening. ONLINE: only against another guild.
// clang-format off
#define GVG_BTL_PARTS(X) \
    X(LayoutStageBG, "btl_bg/root_btl_bg", BOTTOM, CENTER_CENTER, STAYS, HUD) \
    X(LayoutStageSubBG0, "m_gvg/root_res_bg_gvg", NONE, CENTER_CENTER, STAYS, 0) \
    X(LayoutStageSubBG1, "m_gvg/root_res_bg_gvg", NONE, CENTER_CENTER, STAYS, 0) \
    X(GameUiMobFooter, "btl_pl/root_btl_pl_bc_3", UI, CENTER_BOTTOM, STAYS, HUD) \
    X(LayoutUnitAttackBase, "btl_pl/root_btl_pl_gvg", UI, CENTER_BOTTOM, UNITS, HUD) \
    X(LayoutHeatGauge, "btl_pl/root_btl_pl_gvg_bl", UI, CENTER_BOTTOM, SHOWS, HUD) \
    X(LayoutHeader_TC, "m_gvg/root_m_gvg_hd_tc", UI, CENTER_TOP, SHOWS, HUD | START) \
    X(LayoutHeaderHG_TC, "m_gvg/root_m_gvg_hd_hg_tc", UI, CENTER_TOP, GOES, HUD | START) \
    X(LayoutHeaderHG_TL, "m_gvg/root_m_gvg_hd_hg_tl", TOP, LEFT_TOP, GOES, HUD | START) \
    X(LayoutHeaderHG_TR, "m_gvg/root_m_gvg_hd_hg_tr", TOP, RIGHT_TOP, GOES, HUD | START) \
    X(LayoutHeader_TL, "m_gvg/root_m_gvg_hd_tl", TOP, LEFT_TOP, SHOWS, HUD) \
    X(LayoutHeader_TR, "m_gvg/root_m_gvg_hd_tr", TOP, RIGHT_TOP, SHOWS, HUD) \
    X(LayoutMainRT_TL, "m_gvg/root_m_gvg_main_r_t_tl", UI, LEFT_TOP, GOES, HUD) \
    X(LayoutMainRT_TR, "m_gvg/root_m_gvg_main_r_t_tr", UI, RIGHT_TOP, GOES, HUD) \
    X(LayoutMainRT_BC, "m_gvg/root_m_gvg_main_r_t_bc", UI, CENTER_BOTTOM, GOES, HUD) \
    X(LayoutMainRT_BR, "m_gvg/root_m_gvg_main_r_t_br", UI, RIGHT_BOTTOM, GOES, HUD) \
    X(LayoutMainRB, "m_gvg/root_m_gvg_main_r_b", TOP, CENTER_BOTTOM, GOES, HUD | START) \
    X(LayoutMainB, "m_gvg/root_m_gvg_main_b", UI, CENTER_BOTTOM, GOES, HUD | START) \
    X(LayoutChainOwner, "m_gvg/sub_m_gvg_btl_combo", NONE, CENTER_CENTER, STAYS, HUD) \
    X(LayoutChainEnemy, "m_gvg/sub_m_gvg_btl_combo_e", NONE, CENTER_CENTER, STAYS, HUD) \
    X(LayoutBossName, "m_gvg/sub_m_gvg_boss_huki", UI, CENTER_CENTER, STAYS, 0) \
    X(GameUiDuringGoreiL, "m_gvg/root_m_gvg_hd_go_tl", TOP, LEFT_TOP, GOES, HUD) \
    X(GameUiDuringGoreiR, "m_gvg/root_m_gvg_hd_go_tr", TOP, RIGHT_TOP, GOES, HUD) \
    X(LayoutMainB_01_TR, "m_gvg/root_m_gvg_kk_chance_01_tr", TOP, RIGHT_TOP, STAYS, HUD) \
    X(LayoutMainB_02_TL, "m_gvg/root_m_gvg_kk_chance_02_tl", TOP, LEFT_TOP, STAYS, HUD) \
    X(GameUiKKCut, "m_gvg/root_m_gvg_kk_cut", UI, CENTER_CENTER, STAYS, 0) \
    X(GameUiKKSpica, "m_gvg/root_m_gvg_kk_spica", UI, CENTER_CENTER, STAYS, 0) \
    X(GameUiKKObi, "m_gvg/root_m_gvg_kk_obi", UI, CENTER_CENTER, STAYS, 0) \
    X(GameUiKKObiEnemy, "m_gvg/root_m_gvg_kk_obi_e", UI, CENTER_CENTER, STAYS, 0) \
    X(GameUiMissionTimer, "m_gvg/root_m_gvg_odai_01_tc", TOP, CENTER_TOP, STAYS, HUD) \
    X(GameUiMissionNotate, "m_gvg/root_m_gvg_odai_02_tc", TOP, CENTER_TOP, STAYS, HUD) \
    X(GameUiMissionComplete, "m_gvg/root_m_gvg_odai_03_cc", TOP, CENTER_CENTER, STAYS, 0) \
    X(GameUiMissionFail, "m_gvg/root_m_gvg_odai_04_cc", TOP, CENTER_CENTER, STAYS, 0) \
    X(GameUiAttackOther, "m_gvg/root_m_gvg_btl_pt_00", TOP, RIGHT_TOP, STAYS, 0) \
    X(GameUiAttackEnemy, "m_gvg/root_m_gvg_btl_pt_01", TOP, LEFT_TOP, STAYS, 0) \
    X(GameUiKachikomiOther, "m_gvg/root_m_gvg_btl_pt_02", TOP, RIGHT_TOP, STAYS, 0) \
    X(GameUiKachikomiEnemy, "m_gvg/root_m_gvg_btl_pt_03", TOP, LEFT_TOP, STAYS, 0) \
    X(GameUiEntryOther, "m_gvg/root_m_gvg_btl_ent_00", UI, RIGHT_TOP, STAYS, 0) \
    X(LayoutEntryEnemy, "m_gvg/root_m_gvg_btl_ent_01", UI, LEFT_TOP, STAYS, 0) \
    X(LayoutGoreiUpOwner, "m_gvg/root_m_gvg_btl_go_00", TOP, RIGHT_TOP, STAYS, 0) \
    X(LayoutGoreiUpEnemy, "m_gvg/root_m_gvg_btl_go_01", TOP, LEFT_TOP, STAYS, 0) \
    X(LayoutGoreiOther, "m_gvg/root_m_gvg_btl_go_02", TOP, RIGHT_TOP, STAYS, 0) \
    X(LayoutGoreiEnemy, "m_gvg/root_m_gvg_btl_go_03", TOP, LEFT_TOP, STAYS, 0) \
    X(LayoutOugiOther, "m_gvg/root_m_gvg_btl_ou_00", TOP, RIGHT_TOP, STAYS, 0) \
    X(LayoutOugiEnemy, "m_gvg/root_m_gvg_btl_ou_01", TOP, LEFT_TOP, STAYS, 0) \
    X(GameUiBlackBoard, "m_gvg/root_m_gvg_bg_cc", UI, CENTER_CENTER, STAYS, 0) \
    X(LayoutOugiEffect, "m_gvg/root_m_gvg_btl_my_hg", TOP, CENTER_CENTER, STAYS, 0) \
    X(LayoutKachikomiEffectOwner, "m_gvg/root_m_gvg_btl_my_kk", TOP, CENTER_CENTER, STAYS, 0) \
    X(GameUiGvGStart02, "m_gvg/root_m_gvg_start_02_cc", TOP, CENTER_CENTER, STAYS, ONLINE) \
    X(GameUiGvGStart01, "m_gvg/root_m_gvg_start_01_cc", OVER, CENTER_CENTER, STAYS, ONLINE) \
    X(GameUiOpeningSkipButton, "m_gvg/root_m_gvg_start_tr", OVER, RIGHT_TOP, STAYS, ONLINE) \
    X(LayoutResult, "m_gvg/root_m_gvg_result", UI, CENTER_CENTER, STAYS, 0) \
    X(LayoutBattleFrontResultWin, "m_gvg/root_m_gvg_result_txt_02", TOP, CENTER_CENTER, STAYS, 0) \
    X(LayoutBattleFrontResultLose, "m_gvg/root_m_gvg_result_txt_01", TOP, CENTER_CENTER, STAYS, 0) \
    X(LayoutBattleFrontResultTimeUp, "m_gvg/root_m_gvg_result_txt_03", TOP, CENTER_CENTER, STAYS, 0) \
    X(LayoutRecoveryGvGDialog, "m_gvg/root_m_gvg_recovery", OVER, CENTER_CENTER, STAYS, 0) \
    X(GameUiRecoverHP, "m_gvg/sub_m_gvg_rec_hp", NONE, CENTER_CENTER, STAYS, 0) \
    X(GameUiRecoverCost50, "m_gvg/sub_m_gvg_rec_cost", NONE, CENTER_CENTER, STAYS, 0) \
    X(GameUiRecoverCostMax, "m_gvg/sub_m_gvg_rec_cost", NONE, CENTER_CENTER, STAYS, 0) \
    X(LayoutRecoverComment, "m_gvg/sub_m_gvg_rec_cost_l", NONE, CENTER_CENTER, STAYS, 0) \
    X(LayoutGuildStatusDialog, "m_gvg/root_m_gvg_status", OVER, CENTER_CENTER, STAYS, 0) \
    X(LayoutStatusScr0, "m_gvg/sub_m_gvg_status_scr_00", NONE, CENTER_CENTER, STAYS, 0) \
    X(LayoutStatusScr1, "m_gvg/sub_m_gvg_status_scr_01", NONE, CENTER_CENTER, STAYS, 0) \
    X(LayoutOugiDialog, "m_gvg/root_m_gvg_hg", OVER, CENTER_CENTER, STAYS, 0) \
    X(LayoutOugiScrRoot_Gourei, "m_gvg/sub_m_gvg_hg_scr_00", NONE, CENTER_CENTER, STAYS, 0) \
    X(LayoutOugiScrRoot_Ougi, "m_gvg/sub_m_gvg_hg_scr_01", NONE, CENTER_CENTER, STAYS, 0) \
    X(LayoutOugiDuringDialog, "m_gvg/root_m_gvg_hg_now", OVER, CENTER_CENTER, STAYS, 0) \
    X(LayoutOugiDuringEnemyDialog, "m_gvg/root_m_gvg_hg_now_e", OVER, CENTER_CENTER, STAYS, 0) \
    X(GameUiOugiDuringInfoDialog, "m_gvg/root_m_gvg_hg_dtl", OVER, CENTER_CENTER, STAYS, 0)
// clang-format on

struct MenuGvGBtlResTypes {
// Keeps the name of a row and swallows its other columns.
#define GVG_BTL_PART(name, ...) name,
    // Values follow the rows: LayoutStageBG is 0, LayoutStageSubBG0 is 1, and PART_NUM is their
    // count. A new row therefore gets its value, its data and its slot in m_Parts together. The
    // enum is unscoped so that a part can serve as an index directly.
    enum ePart { GVG_BTL_PARTS(GVG_BTL_PART) PART_NUM };
#undef GVG_BTL_PART
    // Chooses the labels that Slide plays; parts with STAYS are passed over by it.
    enum eSlide { STAYS, GOES, SHOWS, UNITS };
    // Single bits, so they can be joined: HUD | START is 3. A further flag would have to be 8.
    enum eFlag { HUD = 1, START = 2, ONLINE = 4 };
};

// Layouts, figures, pictures and cameras of the battle screen. Its forms take them from here and free none.
class MenuGvGBtlRes : public HomeResBase, public MenuGvGBtlResTypes {
public:
    // STAGES and CROWDS size the texture lists, whose loops read BG_TEX and MOB_TEX in the source
    // file; raising one of them needs as many numbers there, or the loop reads past the end.
    // UNITS_MAX is the least number of defence panels, not a limit for the attack.
    static constexpr int32_t UNITS_MAX = 5, ICONS = 10, STAGES = 5, CROWDS = 4;
    // The two lie on either side of the 18 that the cut-in camera has: 21 is above it, 17 below.
    // The high effect camera starts with 21.
    static constexpr float EFFECT_DEPTH_HIGH = 21, EFFECT_DEPTH_RAID = 17;
    // The order of the fields matters: MakeUnits fills the first three by position, and
    // MenuGvGBtlFormUnitAttack unpacks all five the same way. A new field or a changed order has
    // to be followed in both.
    struct UnitPanel {
        Ptr<GameUiObject> panel, sub, face;
        Ptr<GameUiSpine> spine;  // none for a place without a unit
        // Stays NONE exactly when there is no figure, as MakeUnits sets both together.
        RenderTextureMan::TYPE place = RenderTextureMan::TYPE::NONE;
    };
    // Filled by position too, the icon first and then its time.
    struct OugiIcon {
        Ptr<GameUiObject> icon, time;
    };

    // Returns false while there is more to make.
    bool ContLoadPart() override;
    // Has to be called repeatedly, since it also moves the loading of the figures on.
    bool IsResReady() override;
    void Destroy() override;
    void Update();  // the pictures of characters, once a frame

    // A part that this battle does not have is none.
    GameUiObject* operator[](ePart part) const { return m_Parts[part]; }
    // Plays on the whole of a part. A missing label, like a missing part, moves nothing.
    void Play(ePart part, const char* from, const char* to, bool loop = false) const;
    bool IsPlaying(ePart part) const;
    void Hold(ePart part, const char* at) const { Play(part, at, at); }
    void Slide(bool in) const;              // all that slide together
    void Show(eFlag which, bool on) const;  // all with a flag
    void HideAll();                         // also the crowd: nothing of the screen is ready for the player

    // A panel has the same index as its unit in the state's list for that corps. The defence can
    // have more panels than units.
    std::vector<UnitPanel> m_UnitAttack, m_UnitDefense;
    std::array<OugiIcon, ICONS> m_IconOwnerPT, m_IconOwnerGuild, m_IconEnemyGuild;
    // As many as GameParam::GetGoureiCount gives, which is known only at run time, hence no fixed
    // arrays.
    std::vector<Ptr<GameUiObject>> m_IconGoreiOwner, m_IconGoreiEnemy;
    Ptr<UiDLTexture> m_DlTexBlackBoard;
    // By stage; in a quest the five slots hold the same picture.
    std::array<Ptr<UiDLTexture>, STAGES> m_BGTexList;
    std::array<Ptr<UiDLTexture>, CROWDS> m_MobTexList;  // none in a quest
    std::array<Ptr<UiDLTexture>, 3> m_StartTexList;     // none in a quest
    // Made along with this object and not during loading, so Update and Destroy use them without a
    // test.
    Ptr<ImageCutin> m_ImageCutin1 = New<ImageCutin>(0), m_ImageCutin2 = New<ImageCutin>(1);
    Ptr<ModSpineObject> m_ModSpineCutin = New<ModSpineObject>();
    // Null until MakeCameras has run at the end of loading; IsResReady and HideAll test for that.
    // Its object is in m_Objects, which sees to its end.
    Ref<GvGBtlStage> m_Stage;
    // Just the cameras that are needed by name later. The stage's own camera is handed to m_Stage,
    // and the one for chance time is kept in m_Objects alone.
    Ref<Camera> m_BossCamera, m_BossEffectCamera, m_EffectCameraHigh, m_ModSpineCutinCamera;

private:
    // Makes the stage as well, since that needs its camera first.
    void MakeCameras();
    void MakeUnits();
    // Indexed by ePart. A slot is null until its turn in ContLoadPart, and for good if the part is
    // ONLINE and the battle is a quest.
    std::array<Ptr<GameUiObject>, PART_NUM> m_Parts;
    // Index of the next part to make; at PART_NUM the layouts are done and the remaining step
    // follows.
    size_t m_MadeParts = 0;
    // Everything MakeCameras puts into the scene, so that Destroy can remove it.
    std::vector<Ref<SceneObject>> m_Objects;
    // Remembers that the movie is there, so that the player is not asked for it again.
    bool m_IsMovieDownLoad = false;
};
