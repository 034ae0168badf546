/*
 * Declares the object that owns the parts of a story screen and gives them the layouts they share.
 * Each part gets a reference to it and reaches the others, the cockpit and the script through it.
 * The owner of the script fills m_ResArray, calls ContLoadMain until it answers true, then
 * InitPlayStart, ContMain each frame and ContReleaseMain at the end. Layouts that load later come
 * in through SetAsyncRes.
 */
#pragma once
#include <array>
#include <map>

#include "story/GameEventScriptDefine.h"
#include "story/GameEventScriptInfo.h"
#include "story/GameUiEventScriptBg.h"
#include "story/GameUiEventScriptCaption.h"
#include "story/GameUiEventScriptChara.h"
#include "story/GameUiEventScriptControls.h"
#include "story/GameUiEventScriptInsert.h"
#include "story/GameUiEventScriptSelect.h"
#include "story/GameUiEventScriptText.h"

class AbsoluteLayout;
class GameEventScriptPlay;
class ViewBase;

// Shows a story scene: one object for each part of it, over the layouts that they share.
class GameUiEventScriptMain : public Object {
public:
    using eLayoutType = GameEventScriptDefine::eLayoutType;
    // Taken from the parts, so that each limit is written down in one place.
    static constexpr int32_t TEX_BG_MAX = GameUiEventScriptBg::TEX_BG_MAX, TEX_BG_L_MAX = 1,
                             OBJ_CHARA_MAX = GameUiEventScriptChara::OBJ_CHARA_MAX, TEX_ITEM_MAX = 1,
                             TEXT_SPEED_DEFAULT = GameUiEventScriptText::TEXT_SPEED_DEFAULT,
                             OBJ_SEL_MAX = GameUiEventScriptSelect::OBJ_SEL_MAX;
    ENUM(eTextDisp, NAME, MESSAGE, MESSAGE_SUB, MESSAGE_LARGE, CENTER_MES, CENTER_MES_SUB, CENTER_MES_LARGE, NUM);
    ENUM(eTextDisp_TypeBTL, MESSAGE_L, MESSAGE_R, NUM);
    // START holds before a load and after a release; COMPLETE lets ContMain run and ends
    // ContLoadMain.
    ENUM(eInitStep, START, LOADING, INIT_WAIT, COMPLETE, NUM);
    // Indexes m_LayerList and the table of layer names in the source file, so both must keep this
    // order.
    ENUM(eLayerList, MES_NEXT_ICON, AUTO_BUTTON_OFF, AUTO_BUTTON_ON, SKIP_BUTTON, UI_MAIN, CAP_CHARA, NUM);
    ENUM(eLayerImageItem, NAME_BOARD, NUM);
    // The layouts of a scene, as its menu loads them.
    ENUM(eResourc, LAYOUT_PATH_COCKPIT_BR, LAYOUT_PATH_COCKPIT_BR2, LAYOUT_PATH_COCKPIT_BC, LAYOUT_PATH_COCKPIT_CC2,
         LAYOUT_PATH_COCKPIT_CC, LAYOUT_PATH_COCKPIT_TR, LAYOUT_PATH_COCKPIT_FAST_BC, LAYOUT_PATH_BASE,
         LAYOUT_PATH_LOG_BASE, LAYOUT_PATH_BG, LAYOUT_PATH_BG_LARGE, LAYOUT_PATH_BG_COM_LAYOUT,
         LAYOUT_PATH_BG_LARGE_COM_LAYOUT, LAYOUT_PATH_COCKPIT_BTL, LAYOUT_PATH_BG_BTL, LAYOUT_PATH_CHARA_EF_BTL,
         LAYOUT_PATH_INSERT, LAYOUT_PATH_INSERT_MASK, NUM);
    // Those that come when the script has started already.
    ENUM(eAsyncRes, ROOT_SEL, SUB_SEL_1, SUB_SEL_2, SUB_SEL_3, SUB_SEL_4, SUB_SEL_5, SUB_SEL_6, SUB_ITEM, ROOT_TITLE,
         NUM);

    // The parent is kept as a plain pointer and Play dereferences it, so it has to outlive this
    // object and must not be null when Play is used.
    explicit GameUiEventScriptMain(GameEventScriptPlay* parent);
    ~GameUiEventScriptMain() override;

    void WorkInit();
    bool ContLoadMain(eLayoutType layType);  // until it answers true
    void SetAsyncRes(int32_t key, GameUiObject* object);
    // Only the title layout is asked about; the choices and the item are not looked at.
    bool IsAsyncResLoaded() const { return m_Caption.IsTitleLayout(); }
    void InitPlayStart();
    void InitStartFinal();
    void ContMain();  // once a frame
    // Answers true, also when there was nothing to release.
    bool ContReleaseMain();
    void ClearEventBackScreen() { m_Caption.ClearEventBackScreen(); }
    static void SetDispAnchorAdjust(SceneObject* canvas, bool disp);

    GameEventScriptPlay& Play() const { return *m_GameEventScriptPlay; }
    eLayoutType LayoutType() const { return m_LayoutType; }
    bool IsNormal() const { return m_LayoutType == eLayoutType::NORMAL; }
    // "CC" the middle, "CC2" its text, "BC" message window, "BR" log button, "BR2" next icon, "TR" skip button,
    // "FBC" mark of fast forward. None outside a scene.
    GameUiObject* Cockpit(std::string_view name) const;
    bool IsCockpit() const { return !m_UiCockpitObject.empty(); }
    GameUiObject* Base() const { return m_UiBaseObject; }
    // Null when no cockpit element holds that layer, so test it before use.
    AbsoluteLayout* Layer(eLayerList layer) const { return m_LayerList[layer]; }
    ViewBase* NameBoard() const { return m_NameBoard; }

    // Must be filled before ContLoadMain. One entry can hold several objects, such as the layouts
    // of the backgrounds, which are fetched by index.
    std::vector<GameEventScriptResInfo> m_ResArray;  // by eResourc
    // The parts are made before the private members below, so their constructors may keep the
    // reference but must not call back through it.
    GameUiEventScriptText m_Text{*this};
    GameUiEventScriptSelect m_Select{*this};
    GameUiEventScriptControls m_Controls{*this};
    GameUiEventScriptBg m_Bg{*this};
    GameUiEventScriptChara m_Chara{*this};
    GameUiEventScriptCaption m_Caption{*this};
    GameUiEventScriptInsert m_Insert{*this};
    GameUiEventScriptColor m_Color{*this};

private:
    void InitNormal();
    void InitBattle();
    void CockpitInitLayout();
    void CockpitInitLayoutBtl();
    void CharaBgBaseInitLayout();
    void BgBaseInitLayout(GameUiObject* object, int32_t id);
    void SetButtonCallbacks();

    GameEventScriptPlay* m_GameEventScriptPlay;
    eLayoutType m_LayoutType = eLayoutType::NORMAL;
    eInitStep m_InitStep = eInitStep::START;
    // Tells that InitStartFinal has run since the load, so InitPlayStart need not repeat it.
    bool m_StartInitFg = false;
    // A plain list in place of a map: it is short, and the loops rely on its order being that of
    // the set-up.
    std::vector<std::pair<std::string, Ptr<GameUiObject>>> m_UiCockpitObject;
    Ptr<GameUiObject> m_UiBaseObject, m_UiBtlCockpitObject;
    std::array<Ref<AbsoluteLayout>, eLayerList::NUM> m_LayerList;
    Ref<ViewBase> m_NameBoard;
    Ref<SceneObject> m_SpineCameraObject;
    // The culling mask of the main camera while a story hides what it draws.
    int32_t m_MainCameraClipSave = 0;
};
