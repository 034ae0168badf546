#pragma once
#include <array>

#include "features/quest/QuestSelectResTypes.h"
#include "framework/screen/ResBase.h"
#include "ui/home/SideModel.h"

class QuestEventLayoutRes;
class QuestMainLayoutRes;
class QuestTopLayoutRes;
class UiNew02Layout;
class UiNoticeLayout;

// Everything that is seen of the quest map, by name, as far as it is there: the map's forms reach it through this. Its
// owners are the holders that it is given. Of its own it has the character who stands beside his quests.
class QuestSelectRes : public ResBase, public QuestSelectResTypes {
public:
    static constexpr int32_t SPINE_ID = 10;  // the camera that shows him

    QuestSelectRes() { JobAdd(&QuestSelectRes::ResExec); }
    Ptr<QuestSelectRes> SetEnd() { return this; }
    void SetTopResource(QuestTopLayoutRes* res);
    void SetMainResource(QuestMainLayoutRes* res);
    void SetEventResource(QuestEventLayoutRes* res);
    bool IsEnable() override { return true; }  // the character goes on moving
    void Destroy() override;

    // --- What waits for the player. A place that is not there does nothing.
    void SetSideNewBadgeMark(int32_t badgeIndex) { Mark(m_SideNewBadge, badgeIndex, true); }
    void SetSideNewBadgeMarkRelease(int32_t badgeIndex) { Mark(m_SideNewBadge, badgeIndex, false); }
    void HideSideNewBadge();
    void SetTopPanelNewBadgeMark(int32_t badgeIndex) { Mark(m_TopPanelNewBadge, badgeIndex, true); }
    void SetTopPanelNewBadgeMarkRelease(int32_t badgeIndex) { Mark(m_TopPanelNewBadge, badgeIndex, false); }
    void SetTopPanelNewBadgeMarkAnimStart();

    void OpenAnimStart();  // the chain of a folder breaks

    // --- The character beside his quests
    void ReloadSpine(int32_t spineId);
    void SpineMoveOut();
    GameUiSpine* SpineObj() const { return m_Spine.Chara(); }
    bool IsSpineReady() const { return !m_Loading; }

    std::array<Ptr<GameUiObject>, eMAIN_LAYOUT_ANCHOR_POS::NUM> m_UiObject;
    Ptr<GameUiObject> m_TopLayoutObj, m_SideLayoutObj, m_SubLayoutObj, m_SidePanelObj, m_SidePanelDropItem,
        m_ChLayoutObj, m_BgTcObj, m_BgTrObj, m_BgBcObj, m_BgObj2, m_HdLayoutObj01, m_HdLayoutObj02, m_ChNameBcObj,
        m_ChNameBlObj, m_KeyIconObj, m_EventObj, m_EventPreObj, m_EventItemObj, m_EventPreItemObj, m_FolderUnlockObj;
    std::vector<Ptr<GameUiObject>> m_TopPanelObj, m_TopPanelDropItem, m_AdvanceLockPanel;
    std::vector<Ptr<UiNew02Layout>> m_Hd01NewObject;
    std::vector<Ptr<UiNoticeLayout>> m_TopPanelNewBadge, m_SideNewBadge;
    std::vector<std::string> m_EventTexId, m_EventBannerId;
    std::vector<std::shared_ptr<Texture>> m_EventPanelTex, m_EventBannerTex;
    std::shared_ptr<Texture> m_EventTabOnTex, m_EventTabOffTex;
    std::shared_ptr<PanelTexData> m_EventPanelData;
    eTopLayoutKind m_TopLayoutKind = eTopLayoutKind::NORMAL;
    Vec2 EventPreSize;
    float FolderUnlockOpenTime = 0;

private:
    void ResExec();
    void SetFrame(class QuestViewRes& res);
    static void Mark(const std::vector<Ptr<UiNoticeLayout>>& badges, int32_t index, bool shown);
    bool m_Loading = false;
    SideModel m_Spine;
};
