#include "features/quest/QuestSelectRes.h"

#include "features/quest/QuestLayoutRes.h"
#include "ui/UiBadges.h"
#include "ui/home/HomeUtil.h"

void QuestSelectRes::SetFrame(QuestViewRes& res) {
    if (auto& frame = res.Frame()) {
        m_UiObject = frame->m_UiObject;
        m_HdLayoutObj01 = frame->m_HdLayoutObj01, m_HdLayoutObj02 = frame->m_HdLayoutObj02;
        m_BgTcObj = frame->m_BgTcObj, m_BgTrObj = frame->m_BgTrObj, m_BgBcObj = frame->m_BgBcObj,
        m_BgObj2 = frame->m_BgObj2;
        m_Hd01NewObject.assign(frame->m_Hd01NewObject.begin(), frame->m_Hd01NewObject.end());
    }
    m_TopLayoutKind = res.TopLayoutKind();
    // The side panel's own look, not that of the board's panel for events.
    if (!m_EventPanelData || !m_SidePanelObj) m_EventPanelData = res.PanelData();
}

void QuestSelectRes::SetTopResource(QuestTopLayoutRes* res) {
    if (!res) return;
    SetFrame(*res);
    m_TopLayoutObj = res->m_TopLayoutObj;
    m_TopPanelObj = res->m_TopPanelObj, m_TopPanelDropItem = res->m_TopPanelDropItem;
    m_TopPanelNewBadge = res->TopPanelNewBadge();
}
void QuestSelectRes::SetMainResource(QuestMainLayoutRes* res) {
    if (!res) return;
    SetFrame(*res);
    m_SideLayoutObj = res->m_SideLayoutObj, m_SubLayoutObj = res->m_SubLayoutObj, m_SidePanelObj = res->m_SidePanelObj,
    m_SidePanelDropItem = res->m_SidePanelDropItem, m_ChLayoutObj = res->m_ChLayoutObj;
    m_ChNameBcObj = res->m_ChNameBcObj, m_ChNameBlObj = res->m_ChNameBlObj, m_KeyIconObj = res->m_KeyIconObj;
    m_FolderUnlockObj = res->m_FolderUnlockObj, FolderUnlockOpenTime = res->FolderUnlockOpenTime;
    m_EventTexId = res->m_EventTexId;
    m_EventTabOnTex = res->m_EventTabOnTex, m_EventTabOffTex = res->m_EventTabOffTex;
    m_EventPanelData = res->PanelData();
    m_SideNewBadge = res->SideNewBadge();
}
void QuestSelectRes::SetEventResource(QuestEventLayoutRes* res) {
    if (!res) return;
    m_EventObj = res->m_EventObj, m_EventPreObj = res->m_EventPreObj;
    m_EventItemObj = res->m_EventItemObj, m_EventPreItemObj = res->m_EventPreItemObj;
    m_AdvanceLockPanel = res->m_AdvanceLockPanel;
    m_EventBannerId = res->m_EventBannerId;
    m_EventPanelTex = res->m_EventPanelTex, m_EventBannerTex = res->m_EventBannerTex;
    EventPreSize = res->EventPreSize;
}

void QuestSelectRes::Destroy() {
    ResBase::Destroy();
    m_Spine.Release();
    m_Loading = false;
}

// --- Marks

void QuestSelectRes::Mark(const std::vector<Ptr<UiNoticeLayout>>& badges, int32_t index, bool shown) {
    if (index >= 0 && index < static_cast<int32_t>(badges.size())) badges[static_cast<size_t>(index)]->SetMark(shown);
}
void QuestSelectRes::HideSideNewBadge() {
    for (auto& badge : m_SideNewBadge) badge->SetMark(false);
}
void QuestSelectRes::SetTopPanelNewBadgeMarkAnimStart() {
    for (auto& badge : m_TopPanelNewBadge)
        if (auto* part = badge->UiObject())
            part->SetSibilingLayerAnime("sub_c_parts_notice_icon_img_c_parts_notice_ef_02", "s_00", "e_00", true);
}

void QuestSelectRes::OpenAnimStart() {
    if (m_FolderUnlockObj) m_FolderUnlockObj->SetInOutAnime("s_00", "e_01");
}

// --- The character

void QuestSelectRes::ReloadSpine(int32_t spineId) {
    m_Spine.Release();
    m_Spine.Load(spineId, SPINE_ID);
    m_Loading = true;
}
void QuestSelectRes::SpineMoveOut() {
    if (!m_Loading) return m_Spine.SpineMoveOut();
    m_Spine.Release();  // he has not come yet
    m_Loading = false;
}

void QuestSelectRes::ResExec() {
    if (m_Loading && HomeUtil::IsErrorPage()) m_Loading = false;
    if (m_Loading) {
        if (!m_Spine.IsReady("menu_quest")) return;
        m_Loading = false;
        m_Spine.SpineMoveIn();
    }
    m_Spine.SpineMoveUpdate();
}
