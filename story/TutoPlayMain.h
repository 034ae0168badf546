#pragma once
#include <algorithm>
#include <array>

#include "engine/base/Bytes.h"
#include "engine/base/Math.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "story/BlackBackMask.h"
#include "story/TutoCommandStepList.h"
#include "story/TutoPageDots.h"

class ComNetFile;
class GameUiObject;
class GameUiSpine;
class UiDLTexture;
struct BinaryDownloadFile;

// What a tutorial's script can ask for; docs/tutorials.md says what each command takes.
#define TUTO_COMMANDS(C)                                                                                        \
    C(SetCharacter)                                                                                             \
    C(SetCharacterActive)                                                                                       \
    C(SetMessage)                                                                                               \
    C(HideMessage)                                                                                              \
    C(DispWindow)                                                                                               \
    C(HideWindow)                                                                                               \
    C(SetArrowParent) C(DispArrow) C(DispArrowCore) C(HideArrow) C(SetCursorParent) C(DispCursor) C(HideCursor) \
        C(LoadPanelLayout) C(DispPanelLayout) C(SetPriority) C(SetMaskParent) C(MaskScreen) C(MaskScreenCircle) \
            C(MaskRemove) C(StartEventScript) C(WaitEventScript) C(WaitFree) C(WaitInput) C(WaitBlank)

// Plays the script of a tutorial: one command a frame, each until it is complete.
class TutoPlayMain : public Object {
public:
    static constexpr int32_t COMMAND_PARAM_NUM = 4, ARROW_LAYOUT_MAX = 5, CURSOR_LAYOUT_MAX = 5;
    static constexpr int32_t WINDOW_Y_POS[] = {-490, -150, -490};
    using Text = const std::string&;
    using Operation = bool (TutoPlayMain::*)(Text param1, Text param2, Text param3, Text param4);
    struct sCommand {
        std::string m_CommandName;
        std::array<std::string, COMMAND_PARAM_NUM> m_Param;
        Operation m_Operation;  // none: it is passed over, but keeps its place, as screens jump to fixed ones
    };
    struct Placement {
        Vec2 pos;
        int32_t rotation, animation;
    };

    TutoPlayMain();
    ~TutoPlayMain() override;
    // One that is cut off ends the script.
    static std::vector<sCommand> ReadScript(ByteView bytes);
    static Operation FindCommand(std::string_view name);  // none for an unknown one

    void InitPlayStart(int32_t tuto_id, int32_t start_step);
    bool ContWaitLoadBinary();  // once a frame; true once the script is there, or never will be
    bool ContPlayUpdate();      // once a frame; true once the script is over
    void ContRelease();
    void SetStepScriptNext() {
        if (!m_DisableNext) m_StepScriptReq = m_StepScript + 1;
    }
    void SetStepScriptReq(int32_t stepRequest) { m_StepScriptReq = std::max(stepRequest, 0); }
    int32_t GetStepScript() const { return m_StepScript; }
    bool IsWaiting() const;  // for a screen or the player; else it shows something, or clears it away
    int32_t GetStepScriptNeedInput() const { return m_WaitCommandStep; }
    PROPERTY(bool, DisableNext, m_DisableNext)
    bool IsActiveTutoLayout() const;
    void CallbackAndroidBackBtn();

#define TUTO_COMMAND(Name) bool Name(Text param1, Text param2, Text param3, Text param4);
    TUTO_COMMANDS(TUTO_COMMAND)
#undef TUTO_COMMAND

    void InitPictureLayout();
    void CallbackTutorialPictureLayoutBtnAnimEnd(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& e);
    void CallbackAndroidBackBtn_PictureLayout();

    const std::string& ArrowParentName() const { return m_Arrow.parent; }
    Placement GetArrowScriptParam() const { return m_Arrow.last; }
    const std::string& CursorParentName() const { return m_Cursor.parent; }
    Placement GetCurrentScriptParam() const { return m_Cursor.last; }
    ::BlackBackMask* BlackBackMask() const { return m_BlackBackMask; }

private:
    using Layouts = std::array<Ptr<GameUiObject>, CURSOR_LAYOUT_MAX>;
    // Arrows or cursors since the last time they were hidden.
    struct Pointers {
        std::string parent;
        Placement last{};
        int32_t entryIndex = 0, useIndex = 0;
        std::vector<Ref<TutoGameObjectFinder>> finders;
        void Clear();
    };
    struct Standing {
        Ref<GameUiObject> element;
        Ref<SceneObject> beside;
        Vec2 away;
    };
    void StandAnew();
    void PlaceAt(Pointers& pointers, Operation place, Text x, Text y, Text rotation, Text animation);
    bool DispCursorCore(Text x, Text y, Text rotation, Text animation);
    void Stand(GameUiObject& element, Vec2 pos, float turn);
    Ptr<GameUiObject>* CursorOf(int32_t animation, int32_t index);  // none past the fifth
    template <class F>
    void ForCursors(F act);
    void KeepOrder();
    bool IsFirstFrame() const { return m_CntStepScript == 1; }
    SceneObject* CanvasRoot() const;
    void OnCanvas(GameUiObject& element, int32_t index);  // beside the anchor
    void UnderAnchor(GameUiObject& element, int32_t index);
    void MoveGuide();
    void ForgetLostLayouts();
    void ShowNextPrompt(bool show);
    bool HasLink() const { return m_DetailUrl >= 0; }
    void ShowPage(int32_t page);
    void ClosePages();
    void ReleasePictures();

    float m_SecStepScript = 0;
    bool m_DisableNext = false, m_IsFingerDown = false, m_IsNewTouch = false;
    int32_t m_StepScript = -1, m_StepScriptReq = 0, m_CntStepScript = 0;
    Pointers m_Arrow, m_Cursor;
    Ref<SceneObject> m_Beside;  // of the pointer that is being placed
    std::vector<Standing> m_Standing;
    Vec2 m_PlacedIn;  // that screen
    int32_t m_DispPanelIndex = 0;
    Ptr<GameUiObject> m_MsgLayout, m_WindowLayout, m_PictureLayout;
    BackKey m_PagesBackKey;  // while m_PictureLayout is open
    Layouts m_ArrowLayout, m_CursorLayout;
    Ptr<GameUiObject> m_CursolSlideLayout, m_CursorTapLayout;
    Ref<SceneObject> m_BlackBackLayout;
    TutoPageDots m_Dot;
    Ptr<GameUiSpine> m_SpineObj;
    int32_t m_TutoId = -1;
    std::shared_ptr<BinaryDownloadFile> m_BinaryFile;
    Ptr<ComNetFile> m_NetFile;
    std::vector<sCommand> m_CommandList;
    std::vector<std::string> m_PanelLayoutImageNameList;
    std::vector<Ptr<UiDLTexture>> m_PanelLayoutImageList;
    int32_t m_WaitCommandStep = -1;
    Ref<::BlackBackMask> m_BlackBackMask;
    int32_t m_DetailUrl = -1, m_InitPriority = 0, m_PriorityCache = -1;
};
