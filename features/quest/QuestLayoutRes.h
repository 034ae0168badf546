#pragma once
#include <array>

#include "features/quest/MenuQuest2Types.h"
#include "features/quest/QuestSelectResTypes.h"
#include "ui/home/HomeResBase.h"

class UiDLTexture;
class UiNew02Layout;
class UiNoticeLayout;

// What the quest map's board and its lists stand in: the roots at the screen's edges, the header and the ground. Both
// hold it; the last one that lets go of it ends it.
class QuestFrameRes : public HomeResBase, public QuestSelectResTypes {
public:
    static constexpr const char* BACKGROUND = "res_bg_0000003_set";
    void ContLoad() override;
    void ContInit() override;
    bool IsResReady() override;
    void Destroy() override;
    void Join() { ++m_Users; }
    void Leave();

    std::array<Ptr<GameUiObject>, eMAIN_LAYOUT_ANCHOR_POS::NUM> m_UiObject;
    Ptr<GameUiObject> m_HdLayoutObj01, m_HdLayoutObj02, m_BgTcObj, m_BgTrObj, m_BgBcObj, m_BgObj2;
    std::array<Ptr<UiNew02Layout>, HD_TAB_NUM> m_Hd01NewObject;

private:
    Ptr<UiDLTexture> m_BgTexture;
    int32_t m_Users = 0;
};

// What the board's view and the lists' view have in common.
class QuestViewRes : public HomeResBase, public QuestSelectResTypes {
public:
    bool IsResReady() override;
    void Destroy() override;
    const Ptr<QuestFrameRes>& Frame() const { return m_Frame; }
    eTopLayoutKind TopLayoutKind() const { return m_TopLayoutKind; }
    const std::shared_ptr<PanelTexData>& PanelData() const { return m_EventPanelData; }

protected:
    void Share(const Ptr<QuestFrameRes>& other);  // none: one of its own
    void AddBadge(GameUiObject& part, const std::string& layer);
    // What it waits for at last, once it is arranged.
    virtual bool IsPictureReady() = 0;

    Ptr<QuestFrameRes> m_Frame;
    eTopLayoutKind m_TopLayoutKind = eTopLayoutKind::NORMAL;
    std::shared_ptr<PanelTexData> m_EventPanelData;  // how the panel looks that events paint over
    std::vector<Ptr<UiNoticeLayout>> m_Badge;

private:
    bool m_Ready = false;
};

class QuestMainLayoutRes;

// The board with a panel for each kind of quests.
class QuestTopLayoutRes : public QuestViewRes {
public:
    // The events' picture is that of the lists' view when there is one.
    Ptr<QuestTopLayoutRes> Setup(const std::string& eventTabId, eTopLayoutKind topKind, QuestMainLayoutRes* mainRes);
    void ContInit() override;
    void Destroy() override;
    const std::vector<Ptr<UiNoticeLayout>>& TopPanelNewBadge() const { return m_Badge; }

    Ptr<GameUiObject> m_TopLayoutObj;
    std::vector<Ptr<GameUiObject>> m_TopPanelObj, m_TopPanelDropItem;

private:
    bool IsPictureReady() override;
    std::string m_EventTexId;
};

// The lists of folders, quests and characters, the ways to the other kinds, and what names a character.
class QuestMainLayoutRes : public QuestViewRes {
public:
    static constexpr const char* FOLDER_PACKS[] = {"m_quest_pnl_01_pack_set", "m_quest_pnl_02_pack_set",
                                                   "m_quest_pnl_03_pack_set", "m_quest_pnl_04_pack_set"};
    // eventTabId: the pictures of the open events, at least one.
    Ptr<QuestMainLayoutRes> Setup(const std::vector<std::string>& eventTabId,
                                  const std::vector<std::string>& eventBannerId, eTopLayoutKind topKind,
                                  QuestTopLayoutRes* topRes);
    void ContInit() override;
    void Destroy() override;
    const std::vector<Ptr<UiNoticeLayout>>& SideNewBadge() const { return m_Badge; }

    Ptr<GameUiObject> m_SideLayoutObj, m_SubLayoutObj, m_SidePanelObj, m_SidePanelDropItem, m_ChLayoutObj,
        m_ChNameBcObj, m_ChNameBlObj, m_KeyIconObj, m_FolderUnlockObj;
    std::vector<std::string> m_EventTexId;
    std::shared_ptr<Texture> m_EventTabOnTex, m_EventTabOffTex;
    float FolderUnlockOpenTime = 0;  // seconds into its effect

private:
    bool IsPictureReady() override;
};

// The banners of events, and the panels of their quests that have been won as often as they may.
class QuestEventLayoutRes : public HomeResBase, public QuestSelectResTypes {
public:
    Ptr<QuestEventLayoutRes> Setup(std::vector<std::string> eventTabId, std::vector<std::string> eventBannerId);
    void ContInit() override;
    bool IsResReady() override;
    void Destroy() override;

    std::function<MenuQuest2Types::eComStep()> GetComStepFunc;  // how far the lists of the other kinds have come
    Vec2 EventPreSize;
    Ptr<GameUiObject> m_EventObj, m_EventPreObj, m_EventItemObj, m_EventPreItemObj;
    std::vector<Ptr<GameUiObject>> m_AdvanceLockPanel;
    std::vector<std::string> m_EventTexId, m_EventBannerId;
    std::vector<std::shared_ptr<Texture>> m_EventPanelTex, m_EventBannerTex;
};

// What a new chapter opens with.
class QuestChapterClearRes : public HomeResBase {
public:
    Ptr<QuestChapterClearRes> Setup();
    void ContInit() override { m_UiObject->SetActive(false); }
    void Destroy() override;
    Ptr<GameUiObject> m_UiObject;
};
