/*
 * Shows a background with a figure before it and lets a grading number be given to that
 * background, then saves the numbers as a small binary table. LateUpdate draws the controls and
 * notes what was pressed in the m_Inp fields; Update acts on those notes. Pictures and figures
 * arrive later than they are asked for, so m_BgLoading and m_SpineLoading turn away a second
 * request until the first is done. The assignments live in m_CCAsignTbl, which starts as the
 * game's own table, changes with the grading chosen for the current background and can be replaced
 * by a loaded file.
 */
#include "devtools/authoring/DebugColorCorrectionBG.h"

#include <filesystem>

#include "assets/ComAssetBundle.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "devtools/authoring/ToolScene.h"
#include "engine/base/Clock.h"
#include "engine/base/Error.h"
#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/device/DeveloperKey.h"
#include "engine/device/Device.h"
#include "engine/render/ImmediateGui.h"
#include "engine/skeleton/SkelPlayer.h"
#include "presentation/ModSpine.h"
#include "presentation/SpineColorCorrection.h"
#include "ui/GameUiObject.h"

namespace {
// MESSAGE is in seconds, since UpdateFile counts it down by the frame time.
constexpr float FADE = 0.1f, MESSAGE = 3;
// The place in this list is the number that goes into the table and the file, so the order must
// stay. Number 0 stands for a background without an entry.
constexpr const char* CC_NAME_BUF[] = {"0:なし", "1:夜（寒色）", "2:夜（暖色）", "3:昼", "4:室内", "5:夕方"};

// Units of a tenth of the screen; negative places count from the right and from below.
Rect GUIRect(float xx, float yy, float ww, float hh) {
    const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    const Vec2 unit{width / 10, height / 10};
    // Only the place wraps round, not the size. On a screen 1280 wide a unit is 128, so xx = -3
    // with ww = 2.8 gives x = 1280 - 384 = 896 and a width of 358.4.
    return {unit.x * xx + (xx < 0 ? width : 0), unit.y * yy + (yy < 0 ? height : 0), unit.x * ww, unit.y * hh};
}
bool GUIButton(float xx, float yy, const std::string& text) {
    return ImmediateGui::Button(GUIRect(xx, yy, 1, 1), text);
}
void GUILable(float xx, float yy, const std::string& text) { ImmediateGui::Label(GUIRect(xx, yy, 10, 1), text); }
// The caption names what a press will do, so an open list shows offText. The new state is
// returned, and the caller has to store it.
bool OnGUI_Toggle(bool flag, float xx, float yy, const std::string& onText, const std::string& offText) {
    return GUIButton(xx, yy, flag ? offText : onText) ? !flag : flag;
}

// The number of seven digits in "<before>0000100<after>"; -1: it is no such name.
int32_t NumberIn(const std::string& name, const std::string& before, const std::string& after) {
    // The length is compared first, so exactly seven characters lie between the two ends and these
    // cannot overlap. "res_bg_0000100_set" has 7 + 7 + 4 = 18 characters and gives 100.
    const bool fits =
        name.size() == before.size() + 7 + after.size() && name.starts_with(before) && name.ends_with(after);
    const std::string digits = fits ? name.substr(before.size(), 7) : "";
    // An empty string holds no foreign character either, so `fits` has to be asked again here. A
    // name such as "res_bg_00001a0_set" fits in length but is turned away by the search.
    return fits && digits.find_first_not_of("0123456789") == std::string::npos ? ParseInt(digits, -1) : -1;
}
}  // namespace

// A closed list draws nothing and reports -1, so callers can ask without testing m_Enable
// themselves.
int32_t DebugScrollViewButton::OnGUI_ScrollView() {
    if (!m_Enable) return -1;
    int32_t pressed = -1;
    // The scroll position goes in and comes back with each call; without storing it the list would
    // not stay where it was scrolled to.
    m_ViewPosition = ImmediateGui::BeginScrollView(m_ScrollRect, m_ViewPosition,
                                                   {0, 0, m_BtnSize.x, m_BtnSize.y * static_cast<float>(m_Count)});
    // The loop does not stop at a pressed row, so the rows below it are still drawn in that pass.
    for (int32_t i = 0; i < m_Count; ++i)
        if (ImmediateGui::Button({0, m_BtnSize.y * static_cast<float>(i), m_BtnSize.x, m_BtnSize.y}, m_GetBtnLabel(i)))
            pressed = i;
    ImmediateGui::EndScrollView();
    return pressed;
}

// --- The table's file: the number of values, then a background and its kind after the other

Bytes DebugColorCorrectionBG::Write(const Table& table) {
    // The lowest byte comes first. A table with just background 100 and kind 3 becomes 02 00 00
    // 00, 64 00 00 00, 03 00 00 00.
    Bytes bytes;
    const auto add = [&](int32_t value) {
        // The value is made unsigned before it is shifted, so a negative number is written as its
        // plain bit pattern.
        for (int32_t shift = 0; shift < 32; shift += 8)
            bytes.push_back(static_cast<uint8_t>(static_cast<uint32_t>(value) >> shift));
    };
    // The head counts single values, so two for each background.
    add(static_cast<int32_t>(table.size()) * 2);
    for (auto [bg, type] : table) add(bg), add(type);
    return bytes;
}
DebugColorCorrectionBG::Table DebugColorCorrectionBG::Read(ByteView bytes, int32_t& count) {
    size_t place = 0;
    const auto take = [&] {
        // Tested before the bytes are touched, so a file that ends early raises FormatError
        // instead of being read past its end.
        if (bytes.size() < place + 4) throw FormatError("the file is too short");
        uint32_t value = 0;
        // Runs from the highest byte down, which undoes the order in which Write puts them.
        for (int32_t i = 3; i >= 0; --i) value = value << 8 | bytes[place + static_cast<size_t>(i)];
        place += 4;
        return static_cast<int32_t>(value);
    };
    Table table;
    count = take();
    // An odd count drops its last value: 5 gives two pairs. A count of 1, 0 or less gives an empty
    // table, which is why the count is handed out for the caller to judge. Bytes after the last
    // pair are not looked at.
    for (int32_t rest = count / 2; rest > 0; --rest) {
        const int32_t bg = take(), type = take();
        // emplace keeps the entry that is there and reports false, so a repeated background is
        // refused rather than silently overwritten.
        if (!table.emplace(bg, type).second) throw FormatError("a background stands there twice");
    }
    return table;
}

// --- The tool

void DebugColorCorrectionBG::Start() {
    m_UiBgObj =
        GameUiObject::Create("Layout/res_bg/root_res_bg_0000001_layout_root", GameUiObject::eCanvasType::BOTTOM);
    m_BgTexture = New<UiDLTexture>();
    std::error_code failed;
    // With the error code given, current_path does not throw; on failure it is empty and the bare
    // file name remains.
    m_InpFilePath = (std::filesystem::current_path(failed) / OUT_FILE_NAME).string();
    for (auto& name : ComAssetBundle::GetAssetFileNameAllList()) {
        constexpr int32_t FIRST = 100, LAST = 199999;
        // Both lists grow together, so one index serves for the file name and the number of a
        // background.
        if (const int32_t bg = NumberIn(name, "res_bg_", "_set"); bg >= FIRST && bg <= LAST) {
            m_BgFileList.push_back(name);
            m_BgIdList.push_back(bg);
        }
        if (const int32_t spine = NumberIn(name, "spn", "_set"); spine >= 0) m_SpineIdList.push_back(spine);
    }
    // Starting from the game's table means that a save also carries the backgrounds that were not
    // touched here.
    m_CCAsignTbl = {GameParam::ParamBgCCList().begin(), GameParam::ParamBgCCList().end()};
    constexpr int32_t FIRST_SHOWN = 1100000;
    const auto shown = std::ranges::find(m_SpineIdList, FIRST_SHOWN);
    // Falls back to the first figure when the preferred one is not there. With no figures at all
    // the index is still 0, so the list must be tested before it is used.
    m_SpineSelectIdx = shown == m_SpineIdList.end() ? 0 : static_cast<int32_t>(shown - m_SpineIdList.begin());

    const Rect button = GUIRect(0, 0, 2.5f, 1), area = GUIRect(-3, 1, 2.8f, 6);
    // The row count is taken here, so the lists must be filled by now.
    m_BgScrollView = {[this](int32_t i) { return m_BgFileList[i]; }, static_cast<int32_t>(m_BgFileList.size())};
    m_SpineScrollView = {[this](int32_t i) { return ToText(m_SpineIdList[i]); },
                         static_cast<int32_t>(m_SpineIdList.size())};
    for (auto* list : {&m_BgScrollView, &m_SpineScrollView}) list->m_BtnSize = button.Size(), list->m_ScrollRect = area;
    // InitPosition multiplies the index by the row height, so the sizes have to be set before it.
    // With rows 72 high, index 10 scrolls to 720.
    m_BgScrollView.InitPosition(m_BgSelectIdx);
    m_SpineScrollView.InitPosition(m_SpineSelectIdx);
    if (!m_SpineIdList.empty()) LoadSpine(m_SpineIdList[m_SpineSelectIdx]);
}

void DebugColorCorrectionBG::OnDestroy() {
    ModSpine::Delete(m_ModSpine);
    if (m_BgTexture) m_BgTexture->Release();
    if (m_UiBgObj) m_UiBgObj->SetRelease();
}

int32_t DebugColorCorrectionBG::GetCurrentBgNo() const { return m_BgIdList.empty() ? -1 : m_BgIdList[m_BgSelectIdx]; }

// False means that another picture is still on its way and the request was dropped, so the caller
// must keep its old selection.
bool DebugColorCorrectionBG::LoadBgTexture(int32_t bg_no) {
    if (m_BgLoading) return false;
    // Set before the load starts, so that it cannot overwrite the false which the callback puts
    // there.
    m_BgLoading = true;
    m_BgTexture->LoadAsync("res_bg_" + ToTextPadded(bg_no, 7) + "_set",
                           [self = Ref<DebugColorCorrectionBG>(this), bg_no](UiDLTexture* texture) {
                               if (!self) return;
                               if (self->m_UiBgImage) texture->GetTextureData(self->m_UiBgImage);
                               self->m_BgLoading = false;
                               self->UpdateSpineCCType_ChangeBG(bg_no);
                           });
    return true;
}
// Only notes what is wanted; UpdateSpine fetches it. Figure 1100000 becomes "spn1100000" in the
// bundle "spn1100000_set".
void DebugColorCorrectionBG::LoadSpine(int32_t spine_no) {
    if (m_SpineLoading) return;
    m_SpineReqPrefName = "spn" + ToTextPadded(spine_no, 7);
    m_SpineReqASBName = m_SpineReqPrefName + "_set";
    m_SpineLoading = true;
}

void DebugColorCorrectionBG::Update() {
    // The image can be looked up only once the layout is ready, so the first background is
    // requested here and not in Start.
    if (m_Mode == eMode::WaitRes && m_UiBgObj->ChkInitLayout()) {
        m_UiBgImage = m_UiBgObj->GetRawImageEx("res_bg");
        if (m_UiBgImage) m_UiBgImage->SetUvRect({0, 0, 1, 1});
        m_Mode = eMode::Exec;
        if (!m_BgIdList.empty()) LoadBgTexture(GetCurrentBgNo());
    } else if (m_Mode == eMode::Exec) {
        UpdateBg();
        UpdateSpine();
        UpdateFile();
    }
    // Presses last for one pass, whether they were acted on or not. m_InpCCType is not among them,
    // as LateUpdate resets it before it draws the buttons.
    m_InpBgScrollIndex = m_InpSpineScrollIndex = m_InpSaveIndex = -1;
    m_InpBgMoveValue = 0;
}

void DebugColorCorrectionBG::UpdateBg() {
    const auto count = static_cast<int32_t>(m_BgIdList.size());
    // Leaving on an empty list also keeps the remainder below from dividing by zero.
    if (count == 0 || (m_InpBgScrollIndex < 0 && m_InpBgMoveValue == 0)) return;
    // A row picked from the list goes before the arrows. Adding the count keeps the sum from going
    // negative: one step back from 0 among 5 gives (0 - 1 + 5) % 5 = 4.
    const int32_t next =
        m_InpBgScrollIndex >= 0 ? m_InpBgScrollIndex : (m_BgSelectIdx + m_InpBgMoveValue + count) % count;
    // The index moves only when the load was accepted, so the label and the grading stay with the
    // picture being shown or loaded.
    if (LoadBgTexture(m_BgIdList[next])) m_BgSelectIdx = next;
}

void DebugColorCorrectionBG::UpdateSpine() {
    const int32_t digit = DeveloperKey::TakeDigit();  // while a figure loads it is for nobody
    if (m_SpineLoading) {
        auto* prefab = ToolScene::GetFigure(m_SpineReqASBName, m_SpineReqPrefName, m_SpineLoading);
        // Not there yet: the old figure stays visible and the next Update asks again.
        if (!prefab) return;
        m_SpineLoading = false;
        ModSpine::Delete(m_ModSpine);
        float x, y, turn, scale, speed;
        GameParam::GetSpineParam(x, y, turn, scale, speed, m_SpineIdList[m_SpineSelectIdx],
                                 GameParamSpine::eKindType::BTL_ENEMY);
        m_ModSpine = ModSpine::Create(prefab, Vec3{x, y + 2, 1}, Quat(), true, nullptr, ModSpine::eCategory::None);
        m_ModSpine->SetLocalScale({scale, scale, scale});
        m_ModSpine->SkAnime()->Advance(0);
        m_SpineCCAnim = SpineColorCorrectionAnimator::Create(m_ModSpine->Owner());
        // The new figure is graded directly, because UpdateSpineCCType would return at once for a
        // number that has not changed.
        m_SpineCCAnim->SetColor(static_cast<SpineColorCorrectionTypes::eCorrection>(m_SpineCCType), FADE);
        return;
    }
    if (m_InpSpineScrollIndex >= 0) {
        m_SpineSelectIdx = m_InpSpineScrollIndex;
        LoadSpine(m_SpineIdList[m_SpineSelectIdx]);
    }
    // Keys 1 to 5 stand for the gradings of those numbers; 0 can be chosen with its button only.
    if (digit >= 1 && digit < static_cast<int32_t>(std::size(CC_NAME_BUF))) m_InpCCType = digit;
    if (m_InpCCType >= 0) UpdateSpineCCType(m_InpCCType, true);
}

// Shows a grading and, if the flag is set, records it for the current background. A number that is
// already shown changes neither the figure nor the table.
void DebugColorCorrectionBG::UpdateSpineCCType(int32_t req_cc_type, bool update_asign_tbl_flag) {
    if (req_cc_type == m_SpineCCType) return;
    m_SpineCCType = req_cc_type;
    if (m_SpineCCAnim) m_SpineCCAnim->SetColor(static_cast<SpineColorCorrectionTypes::eCorrection>(req_cc_type), FADE);
    if (!update_asign_tbl_flag || m_BgIdList.empty()) return;
    // Kind 0 is kept as a missing entry, which UpdateSpineCCType_ChangeBG reads back as 0. Going
    // from 3 to 0 on background 100 therefore removes 100 from the table.
    if (req_cc_type == 0)
        m_CCAsignTbl.erase(GetCurrentBgNo());
    else
        m_CCAsignTbl[GetCurrentBgNo()] = req_cc_type;
}
void DebugColorCorrectionBG::UpdateSpineCCType_ChangeBG(int32_t bg_no) {
    const auto known = m_CCAsignTbl.find(bg_no);
    // The flag is false because the number comes out of the table and must not be written back as
    // a choice.
    UpdateSpineCCType(known == m_CCAsignTbl.end() ? 0 : known->second, false);
}

void DebugColorCorrectionBG::SetSaveMessage(const std::string& mes) {
    m_SaveMessage = mes;
    m_SaveMessageSec = MESSAGE;
}
void DebugColorCorrectionBG::UpdateFile() {
    if (m_SaveMessageSec > 0) m_SaveMessageSec -= Clock::FrameSeconds();
    if (m_InpSaveIndex == eFile::INP_FILE_BIN_SAVE) {
        if (m_CCAsignTbl.empty()) return SetSaveMessage("データが登録されてません");
        SetSaveMessage(WriteFile(m_InpFilePath, Write(m_CCAsignTbl)) ? "セーブしました。" : "セーブ失敗");
    }
    if (m_InpSaveIndex != eFile::INP_FILE_BIN_LOAD) return;
    try {
        const auto bytes = ReadFile(m_InpFilePath);
        int32_t count = 0;
        if (!bytes) return SetSaveMessage("ロード失敗");
        // Read into a table of its own, so that a broken file leaves the present assignments
        // untouched.
        Table table = Read(*bytes, count);
        if (count < 2) return SetSaveMessage("ロード失敗：要素数が変 " + ToText(count));
        m_CCAsignTbl = std::move(table);
        SetSaveMessage("ロードしました。");
        // The background in view may have another grading in the loaded table, so it is looked up
        // again.
        UpdateSpineCCType_ChangeBG(GetCurrentBgNo());
    } catch (const FormatError&) {
        SetSaveMessage("ロード失敗");
    }
}

// --- Its controls

void DebugColorCorrectionBG::LateUpdate() {
    // The text height is shared by whatever draws after this, so it is put back at the end.
    const float text = ImmediateGui::TextHeight();
    ImmediateGui::SetTextHeight(static_cast<float>(Screen::Width() / 64));
    DrawBg();
    DrawSpine();
    m_InpCCType = -1;
    for (int32_t i = 0; i < static_cast<int32_t>(std::size(CC_NAME_BUF)); ++i)
        if (GUIButton(0, static_cast<float>(i + 2), CC_NAME_BUF[i])) m_InpCCType = i;
    DrawFile();
    ImmediateGui::SetTextHeight(text);
}

void DebugColorCorrectionBG::DrawBg() {
    if (m_BgIdList.empty()) return;
    // A number from the game's table or a loaded file may have no name here; it is then shown as a
    // number instead of reading beyond the list.
    const bool known = m_SpineCCType >= 0 && m_SpineCCType < static_cast<int32_t>(std::size(CC_NAME_BUF));
    GUILable(0, 0.3f,
             m_BgFileList[m_BgSelectIdx] + ", " + (known ? CC_NAME_BUF[m_SpineCCType] : ToText(m_SpineCCType)));
    if (m_BgLoading) return GUILable(0, 1, "Loading");
    // Both lists open in the same area of the screen, so while one is open the controls of the
    // other are left out.
    if (m_SpineScrollView.m_Enable) return;
    m_BgScrollView.m_Enable = OnGUI_Toggle(m_BgScrollView.m_Enable, -3, 0, "BG選択", "閉じる");
    m_InpBgScrollIndex = m_BgScrollView.OnGUI_ScrollView();
    if (GUIButton(0, 1, "<")) m_InpBgMoveValue = -1;
    if (GUIButton(1, 1, ">")) m_InpBgMoveValue = 1;
}
void DebugColorCorrectionBG::DrawSpine() {
    if (m_SpineIdList.empty()) return;
    if (m_SpineLoading) return GUILable(-1, 1, "Loading");
    if (m_BgScrollView.m_Enable) return;
    m_SpineScrollView.m_Enable = OnGUI_Toggle(m_SpineScrollView.m_Enable, -2, 0, "Spine選択", "閉じる");
    m_InpSpineScrollIndex = m_SpineScrollView.OnGUI_ScrollView();
}
void DebugColorCorrectionBG::DrawFile() {
    // A message takes the place of the path and the buttons until its time has run out.
    if (m_SaveMessageSec > 0) return GUILable(0, -1, m_SaveMessage);
    m_InpFilePath = ImmediateGui::TextField(GUIRect(0, -1, 7, 1), m_InpFilePath);
    if (GUIButton(-1, -1, "Load")) m_InpSaveIndex = eFile::INP_FILE_BIN_LOAD;
    if (GUIButton(-2, -1, "Save")) m_InpSaveIndex = eFile::INP_FILE_BIN_SAVE;
}
