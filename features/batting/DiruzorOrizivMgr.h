#pragma once
#include <array>

#include "engine/base/Math.h"
#include "features/batting/DiruzorOrizivImageLoader.h"
#include "features/batting/DiruzorOrizivParamMgr.h"
#include "net/commands/Batting.h"

class BoxCollider;
class DiruzorOrizivModelResource;
class DiruzorOrizivTestMain;

// The batting centre, while it is open: its courses, its stage with the game that is played there, and what its screens
// leave for one another. Without it everything answers empty.
class DiruzorOrizivMgr : public BCSingleton<DiruzorOrizivMgr> {
public:
    ENUM(ePanelMarker, Free, GridSmall, GridLarge, Auto, Max);
    ENUM(eThrowTiming, Auto, Manual, PanelDecide, Max);
    ENUM(eSwingType, Touch, Hold, Max);
    ENUM(eBannerId, Banner, Achieve, Max);
    using GetInfo = NetBattingGetBattingInfo::DecodeData;
    using EndInfo = NetBattingEndBatting::DecodeData;
    using Banners = std::array<Ptr<DiruzorOrizivBannerInfo>, eBannerId::Max>;
    using PanelImages = std::array<Ptr<DiruzorOrizivImageLoader>, 9>;
    struct ResultInfo {
        int32_t m_HomeRunNum = 0, m_TwoBreakNum = 0;
    };

    // Without a whole stage or parameters there is no manager afterwards.
    static void Create(const GetInfo& info, SceneObject* stage, const Banners& banners, const PanelImages& panels);
    static void Delete();
    static SceneObject* StageRoot() { return Instance() ? Instance()->Owner()->Parent() : nullptr; }
    static const DiruzorOrizivModelResource* ModelResource();

    // --- The event and its courses
    static void SetNetGetBattingInfoData(const GetInfo& info);
    static void SetNetEndBattingData(const EndInfo& info);
    static const EndInfo* NetEndBattingData();
    static bool IsEventMode() { return Instance() && Instance()->m_BattingList.achieveCount > 0; }
    static std::vector<int32_t> EventImageIdList();
    static void GetEventAchieveCount(int32_t& clearNum, int32_t& maxNum);
    static bool IsEventFirstTransition() { return Instance() && Instance()->m_BattingList.firstTransitionFlg != 0; }
    static int32_t GetBattingInfoListNum();
    static const BattingInfoList* GetBattingInfoListByIdx(int32_t idx);
    static const BattingInfoList* GetBattingInfoList(int32_t battingId);
    static int32_t GetBattingInfoListIdxByBattingId(int32_t battingId);
    static const DiruzorOrizivCourseParam* GetCourseParam(int32_t course_id);
    static const DiruzorOrizivCourseParam* GetCourseParam(const BattingInfoList* course);
    static const DiruzorOrizivCourseParam* GetCourseParamByBattingId(int32_t battingId);
    static int32_t GetCourseIdByBattingId(int32_t battingId);
    static std::string GetCourseName(const BattingInfoList* course);
    static bool IsOpen(const BattingInfoList* course);  // and nothing lacks that it needs
    // A course that has opened is new until the player has been told.
    static bool CheckNewOpenBattingId(int32_t& battingId);
    static void ClearNewOpen(int32_t battingId);
    static DiruzorOrizivBannerInfo* GetBannerInfo(int32_t idx);

    // --- What is played
    static int32_t PlayBattingId() { return Instance() ? Instance()->m_PlayBattingId : -1; }
    static void SetPlayBattingId(int32_t battingId);  // and its course
    static int32_t PlayCourseId() { return Instance() ? Instance()->m_PlayCourseId : -1; }
    static int32_t GetPlayCourseLevel() { return GetBattingInfoListIdxByBattingId(PlayBattingId()); }
    static bool IsPracticeMode() { return !Instance() || Instance()->m_IsPracticeMode; }
    static void SetPracticeMode(bool on);
    static ResultInfo PlayResultInfo() { return Instance() ? Instance()->m_PlayResultInfo : ResultInfo(); }
    static void SetPlayResultInfo(ResultInfo result);
    PROPERTY(ePanelMarker, PanelMarker, m_PanelMarker)
    PROPERTY(eThrowTiming, ThrowTiming, m_ThrowTiming)
    PROPERTY(eSwingType, SwingType, m_SwingType)

    // --- The stage
    static DiruzorOrizivTestMain* GameMain() { return Instance() ? Instance()->m_GameMain.Get() : nullptr; }
    static void SetStrikeZoneVisible(bool flag);
    static std::shared_ptr<Texture> GetPanelTexture(int32_t idx);
    static bool IsPanelCollider(const BoxCollider* collider);
    static bool CheckAttackPanel(const BoxCollider* collider);
    static bool AttackPanel(const BoxCollider* collider);
    static void CreatePanelHitMark(Vec3 pos);

private:
    struct BattingOptionInfo {
        int32_t battingId;
        bool newOpenFlag;
    };
    template <class T>
    T* InitStageComponent();
    void InitStage();
    void UpdateBattingList(const ReplyList<BattingList>& battingList);
    Ref<DiruzorOrizivModelResource> m_ModelResource;
    Ref<DiruzorOrizivTestMain> m_GameMain;
    Ref<SceneObject> m_StrikeZoneObject;
    BattingList m_BattingList;
    std::vector<BattingOptionInfo> m_OptionInfoList;
    std::optional<EndInfo> m_NetEndBattingData;
    Banners m_BannerInfoBuf;
    PanelImages m_PanelImageBuf;
    int32_t m_PlayBattingId = -1, m_PlayCourseId = -1;
    bool m_IsPracticeMode = false;
    ResultInfo m_PlayResultInfo;
    ePanelMarker m_PanelMarker = ePanelMarker::GridLarge;
    eThrowTiming m_ThrowTiming = eThrowTiming::Auto;
    eSwingType m_SwingType = eSwingType::Hold;
};
