/*
 * Turns a downloaded script into a list of commands bound to member functions and runs the current
 * one each frame until it returns true. InitPlayStart has to come first, then ContWaitLoadBinary
 * each frame until it returns true, then ContPlayUpdate each frame until it does. Progress rests
 * on two numbers: m_StepScript is the command being run and m_StepScriptReq the one wanted.
 * Finished commands, screens and the back button change only the request, which the next
 * ContPlayUpdate takes up.
 */
#include "story/TutoPlayMain.h"

#include <algorithm>

#include "assets/ComNetFile.h"
#include "engine/base/Number.h"
#include "engine/device/Input.h"
#include "engine/scene/TemplateStore.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "net/GameAddress.h"
#include "scenes/GameSceneBase.h"
#include "story/GameEventScriptCommandList.h"
#include "story/GameEventScriptMain.h"
#include "story/TutoDataList.h"
#include "ui/GameUiObject.h"

// How the player steps from command to command. What the commands show is in TutoPlayDisplay.cpp.

namespace {
constexpr const char *NEXT_PROMPT = "sw_set_tutorial_mes_00_anim_tutorial_next",
                     *NEXT_PROMPT_VIEW = "sw_anim_tutorial_next_img_tuto_ef_next_02";
constexpr float INPUT_WAIT_SEC = 0.5f;

// The bytes up to `end`, each one a character; nothing when there is no such byte.
std::optional<std::string> ReadField(ByteView& bytes, uint8_t end) {
    // The end byte is consumed too, but on failure `bytes` stays as it was. Bytes from 0x80 up
    // become two UTF-8 bytes: 0xE9 gives 0xC3 (0xC0 | 3) and 0xA9 (0x80 | 0x29).
    auto stop = std::ranges::find(bytes, end);
    if (stop == bytes.end()) return std::nullopt;
    std::string text;
    for (uint8_t byte : std::ranges::subrange(bytes.begin(), stop)) {
        if (byte >= 0x80) text += static_cast<char>(0xC0 | byte >> 6);
        text += static_cast<char>(byte < 0x80 ? byte : 0x80 | (byte & 0x3F));
    }
    bytes = bytes.subspan(static_cast<size_t>(stop - bytes.begin()) + 1);
    return text;
}

std::optional<int32_t> WaitPoint(const std::string& text) {
    // A number is taken as it stands, without a check against the script's length; other text is
    // looked up as a name, so "ABC" means STEP_ABC.
    if (auto number = ParseInt(text)) return number;
    return TutoCommandStepList::Find("STEP_" + text);
}

bool IsFirstFingerDown() {
    return std::ranges::any_of(Input::Touches(), [](auto& touch) { return touch.id == 0; });
}
}  // namespace

TutoPlayMain::Operation TutoPlayMain::FindCommand(std::string_view name) {
#define TUTO_COMMAND(Name) {#Name, &TutoPlayMain::Name},
    // Built from the same list that declares the methods, so a command added to TUTO_COMMANDS can
    // be found here without further work. Names must match exactly, including case.
    static constexpr std::pair<std::string_view, Operation> COMMANDS[] = {TUTO_COMMANDS(TUTO_COMMAND)};
#undef TUTO_COMMAND
    for (auto& [command, operation] : COMMANDS)
        if (command == name) return operation;
    return nullptr;
}

std::vector<TutoPlayMain::sCommand> TutoPlayMain::ReadScript(ByteView bytes) {
    std::vector<sCommand> list;
    while (!bytes.empty()) {
        auto name = ReadField(bytes, ',');
        sCommand command{name.value_or(""), {}, nullptr};
        bool whole = name.has_value();
        for (int32_t i = 0; whole && i < COMMAND_PARAM_NUM; ++i) {
            // The first three parameters end with a comma and the fourth with a zero byte, so
            // "WaitFree,12,,," plus a zero byte gives "12" and three empty texts.
            auto param = ReadField(bytes, i + 1 < COMMAND_PARAM_NUM ? ',' : '\0');
            whole = param.has_value();
            command.m_Param[i] = param.value_or("");
        }
        // Commands read before the cut are kept. Leaving the loop is essential: a failed ReadField
        // consumes nothing, so going on would read the same bytes for ever.
        if (!whole) {
            LogError("a tutorial script is cut off after " + ToText(static_cast<int32_t>(list.size())) + " commands");
            break;
        }
        command.m_Operation = FindCommand(command.m_CommandName);
        // WaitFree does not complete by itself, so one with an unknown step is turned into a
        // command that is passed over.
        if (command.m_Operation == &TutoPlayMain::WaitFree && !WaitPoint(command.m_Param[0]))
            command.m_Operation = nullptr;
        if (!command.m_Operation)
            LogError("a tutorial script asks for \"" + command.m_CommandName + " " + command.m_Param[0] +
                     "\", which does not exist");
        list.push_back(std::move(command));
    }
    return list;
}

void TutoPlayMain::InitPlayStart(int32_t tuto_id, int32_t start_step) {
    m_TutoId = tuto_id;
    // -1 differs from every possible request, so the first ContPlayUpdate always enters the start
    // step and resets its counters.
    m_StepScript = -1;
    m_StepScriptReq = std::max(start_step, 0);
    m_SecStepScript = 0;
    m_CntStepScript = 0;
    for (auto& cursor : m_CursorLayout) UtilGame::SafeRelease(cursor);
    m_BinaryFile = std::make_shared<BinaryDownloadFile>();
    m_NetFile = nullptr;
    m_CommandList.clear();
    m_WaitCommandStep = -1;
    ReleasePictures();
    // The mask from an earlier start is used again; without a canvas none is made.
    if (m_BlackBackLayout || !CanvasRoot()) return;
    BlackBackMask::RegisterTemplate();
    m_BlackBackLayout = TemplateStore::Create(BlackBackMask::PATH, CanvasRoot());
    m_BlackBackMask = m_BlackBackLayout->Get<::BlackBackMask>();
    m_BlackBackLayout->SetLayerBelow(CanvasRoot()->Layer());
    m_BlackBackLayout->SetLocalScale(1);
    m_BlackBackLayout->SetLocalPosition({});
    m_BlackBackLayout->SetFirstSibling();
    m_BlackBackLayout->SetActive(false);
}

bool TutoPlayMain::ContWaitLoadBinary() {
    // Made on the first call and dropped after reading, so the next start makes a new request. If
    // the file was given up, the command list is still empty and ContPlayUpdate ends at once.
    if (!m_NetFile)
        m_NetFile = New<ComNetFile>(m_BinaryFile,
                                    GameAddress::GetBinaryFilePath() + TutoDataList::ScriptName(m_TutoId) + ".bytes",
                                    false, false);
    // After a file that was given up the error page comes, which ends the tutorial.
    if (m_NetFile->IsGivenUp()) return !GameSceneBase::ChkErrorRequest();
    if (m_NetFile->GetProgress() < 1) return false;
    m_CommandList = ReadScript(m_BinaryFile->GetBinaryData());
    m_NetFile = nullptr;
    return true;
}

bool TutoPlayMain::ContPlayUpdate() {
    ForgetLostLayouts();
    MoveGuide();
    StandAnew();
    // Has to be worked out before m_IsFingerDown is overwritten, as it compares with the previous
    // frame. A first finger put down in frame 10 and held is new in frame 10 but not in frame 11.
    m_IsNewTouch = !Input::Touches().empty() && !m_IsFingerDown;
    m_IsFingerDown = IsFirstFingerDown();
    // Asking for the step that is already running does not restart it.
    if (m_StepScriptReq != m_StepScript) {
        if (m_StepScriptReq >= static_cast<int32_t>(m_CommandList.size())) {
            m_CommandList.clear();
            m_WaitCommandStep = -1;
            return true;
        }
        m_StepScript = m_StepScriptReq;
        m_SecStepScript = 0;
        m_CntStepScript = 0;
        m_WaitCommandStep = -1;
    }
    // Counted before the command runs, because IsFirstFrame looks for a count of 1.
    UtilGame::AddCount(m_CntStepScript);
    m_SecStepScript += GameUpdate::GetFrameSec();
    const sCommand command = m_CommandList[m_StepScript];  // it may end the tutorial
    auto& param = command.m_Param;
    // Completion raises the request even while m_DisableNext is set, which holds back only
    // SetStepScriptNext. A command that sets the request to 20 and then returns true leads to step
    // 21.
    if (!command.m_Operation || (this->*command.m_Operation)(param[0], param[1], param[2], param[3])) ++m_StepScriptReq;
    return false;
}

bool TutoPlayMain::IsWaiting() const {
    // A command that has just completed has already raised the request, so it no longer counts as
    // waiting.
    if (m_StepScript != m_StepScriptReq || m_StepScript < 0 || m_StepScript >= std::ssize(m_CommandList)) return false;
    constexpr Operation WAITS[] = {&TutoPlayMain::WaitBlank, &TutoPlayMain::WaitFree, &TutoPlayMain::WaitInput,
                                   &TutoPlayMain::WaitEventScript, &TutoPlayMain::DispPanelLayout};
    return std::ranges::count(WAITS, m_CommandList[m_StepScript].m_Operation) > 0;
}

void TutoPlayMain::CallbackAndroidBackBtn() {
    if (m_StepScript >= 0 && m_StepScript < static_cast<int32_t>(m_CommandList.size()) &&
        m_CommandList[m_StepScript].m_Operation == &TutoPlayMain::WaitInput) {
        // WaitInput will not run again for this step once it is left, so the prompt has to be
        // hidden here. The half second WaitInput asks for does not apply to the back button.
        ShowNextPrompt(false);
        SetStepScriptNext();
    }
}

// --- Waiting

bool TutoPlayMain::WaitFree(Text param1, Text, Text, Text) {
    // The step is published through GetStepScriptNeedInput; something outside has to move the
    // script on with SetStepScriptNext or SetStepScriptReq.
    if (IsFirstFrame()) m_WaitCommandStep = WaitPoint(param1).value_or(-1);
    return false;
}
bool TutoPlayMain::WaitBlank(Text, Text, Text, Text) { return false; }

void TutoPlayMain::ShowNextPrompt(bool show) {
    if (!m_MsgLayout) return;
    m_MsgLayout->SetLayerDisp(NEXT_PROMPT, show);
    if (show) m_MsgLayout->SetLayerAnime(NEXT_PROMPT_VIEW, "lo_go", "lo_en", true);
}
bool TutoPlayMain::WaitInput(Text, Text, Text, Text) {
    if (IsFirstFrame()) ShowNextPrompt(true);
    // A touch in the first half second is dropped, not remembered: after a press at 0.3 s the
    // finger must be lifted and put down again.
    if (m_SecStepScript < INPUT_WAIT_SEC || !m_IsNewTouch) return false;
    ShowNextPrompt(false);
    return true;
}

bool TutoPlayMain::StartEventScript(Text param1, Text, Text, Text) {
    // Completes without waiting for the event; a script that needs its end follows with
    // WaitEventScript.
    GameEventScriptMain::Instance()->SetEventStartReq(GameEventScriptUtility::ConvEventNoToFileName(param1));
    return true;
}
bool TutoPlayMain::WaitEventScript(Text, Text, Text, Text) { return !GameEventScriptMain::Instance()->EventPlayFg(); }
