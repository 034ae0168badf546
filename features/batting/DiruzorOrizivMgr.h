#pragma once
#include <array>

#include "engine/scene/Component.h"
#include "features/batting/DiruzorOrizivParamMgr.h"
#include "net/commands/Batting.h"

class DiruzorOrizivTestMain;
class Texture;

// The batting centre, while it is open: its courses, its stage, and the game that is played on it.
class DiruzorOrizivMgr : public Component {
public:
    using Textures = std::array<std::shared_ptr<Texture>, 9>;
    struct ResultInfo {
        int32_t m_HomeRunNum = 0, m_TwoBreakNum = 0;
    };
    static DiruzorOrizivMgr* Instance() { return m_Instance; }
    static DiruzorOrizivMgr* Create(const ReplyList<BattingList>& battingList, Textures panels);
    static void Delete();

    // After each reply that has the courses. A course that opens with it is new until it has been told of.
    void UpdateBattingList(const ReplyList<BattingList>& battingList);
    const BattingList& Event() const { return m_BattingList; }
    static int32_t GetBattingInfoListNum();
    static const BattingInfoList* GetBattingInfoListByIdx(int32_t index);  // none outside
    static const BattingInfoList* GetBattingInfoList(int32_t battingId);
    static const DiruzorOrizivCourseParam* GetCourseParam(const BattingInfoList* course);
    static bool IsOpen(const BattingInfoList* course);  // and can be played
    int32_t TakeNewOpenBattingId() { return std::exchange(m_NewOpenBattingId, 0); }
    bool HasNewOpen() const { return m_NewOpenBattingId != 0; }

    int32_t m_PlayBattingId = -1;
    const BattingInfoList* PlayCourse() const { return GetBattingInfoList(m_PlayBattingId); }
    int32_t GetPlayCourseLevel() const;
    bool m_IsPracticeMode = false;

    static std::shared_ptr<Texture> GetPanelTexture(size_t which);
    static void PlaySe(const std::string& cue);
    static void PlayVoice(const std::string& cue);
    DiruzorOrizivTestMain* GameMain() const { return m_GameMain; }

    void Awake() override { m_Instance = this; }

private:
    void InitStage();
    static inline Ref<DiruzorOrizivMgr> m_Instance;
    Ref<DiruzorOrizivTestMain> m_GameMain;
    BattingList m_BattingList;
    int32_t m_NewOpenBattingId = 0;
    Textures m_PanelImageBuf;
};
