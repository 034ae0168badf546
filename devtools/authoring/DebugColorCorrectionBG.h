#pragma once
#include <map>

#include "engine/base/Bytes.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class GameUiObject;
class ModSpine;
class RawImageEx;
class SpineColorCorrectionAnimator;
class UiDLTexture;

// A list from which one row is picked.
struct DebugScrollViewButton {
    std::function<std::string(int32_t index)> m_GetBtnLabel;
    int32_t m_Count = 0;
    bool m_Enable = false;  // it is open
    Vec2 m_ViewPosition, m_BtnSize;
    Rect m_ScrollRect;
    int32_t OnGUI_ScrollView();  // the row that was pressed; -1: none
    void InitPosition(int32_t idx) { m_ViewPosition = {0, m_BtnSize.y * static_cast<float>(idx)}; }
};

// Chooses for each background how the figures before it are graded, and keeps that as the table "m_bg_cc_int".
class DebugColorCorrectionBG : public Component {
public:
    using Table = std::map<int32_t, int32_t>;  // the kind of grading by the background's number
    static constexpr char OUT_FILE_NAME[] = "m_bg_cc_int.bytes";
    static Bytes Write(const Table& table);
    // Raises FormatError; `count` gets the number of values that the file claims to have.
    static Table Read(ByteView bytes, int32_t& count);

    void Start() override;
    void Update() override;
    void LateUpdate() override;
    void OnDestroy() override;

private:
    ENUM(eMode, WaitRes, Exec);
    ENUM(eFile, NONE = -1, INP_FILE_BIN_SAVE = 1, INP_FILE_BIN_LOAD);
    int32_t GetCurrentBgNo() const;
    bool LoadBgTexture(int32_t bg_no);
    void LoadSpine(int32_t spine_no);
    void UpdateBg();
    void UpdateSpine();
    void UpdateFile();
    void UpdateSpineCCType(int32_t req_cc_type, bool update_asign_tbl_flag);
    void UpdateSpineCCType_ChangeBG(int32_t bg_no);
    void SetSaveMessage(const std::string& mes);
    void DrawBg();
    void DrawSpine();
    void DrawFile();

    Ptr<GameUiObject> m_UiBgObj;
    Ref<RawImageEx> m_UiBgImage;
    Ptr<UiDLTexture> m_BgTexture;
    std::vector<std::string> m_BgFileList;
    std::vector<int32_t> m_BgIdList, m_SpineIdList;
    int32_t m_BgSelectIdx = 0, m_SpineSelectIdx = 0, m_SpineCCType = 0;
    DebugScrollViewButton m_BgScrollView, m_SpineScrollView;
    Ref<ModSpine> m_ModSpine;
    Ref<SpineColorCorrectionAnimator> m_SpineCCAnim;
    std::string m_SpineReqASBName, m_SpineReqPrefName;
    Table m_CCAsignTbl;
    eMode m_Mode = eMode::WaitRes;
    bool m_BgLoading = false, m_SpineLoading = false;
    // What was pressed in this frame.
    int32_t m_InpBgScrollIndex = -1, m_InpBgMoveValue = 0, m_InpSpineScrollIndex = -1, m_InpSaveIndex = -1,
            m_InpCCType = -1;
    std::string m_InpFilePath, m_SaveMessage;
    float m_SaveMessageSec = 0;
};
