#pragma once
#include "engine/base/Math.h"
#include "features/quest/MenuQuest2Types.h"
#include "features/quest/QuestDropBalloon.h"
#include "framework/screen/FormBase.h"
#include "framework/screen/UiButtonTypes.h"

class BoostDtlForm;
class CanvasRect;
class CardItemLayoutForm;
class GameUiObject;
class ParamPerson;
class UiNew02Layout;
struct BoostVipRes;

// The bar of a folder in the quest map's lists. The lists' cells borrow it and fill it anew.
class QuestSelectBaseTitleForm : public FormBase, public MenuQuest2Types {
public:
    ENUM(MODE, INIT, BTN_INIT, UPDATE, IDLE);
    // How one of its quests stands.
    ENUM(eClearType, LOCK = -1, NO_CLEAR, CLEAR, COMP, MISSION_NO_CLEAR);

    // A folder as its bar shows it.
    struct sFolderData {
        int32_t folderId = 0;
        std::string folderName;
        bool compFlg = false;
        int32_t compCount = 0, haveQuestTotal = 0, questClearCount = 0;
        eTabKind tabKind = eTabKind::NONE;
        bool openFlg = false;
        DateTime endDt;
        int16_t unlockFlg = 0;  // 0: locked, 2: unlocked during this visit
        int16_t resetFlg = 0, unreadCount = 0;
        int32_t listIndex = 0;
        int32_t backImageId = 0;  // of a character's folder: his person
        std::string releaseCondition;
        int16_t unlockItemId = 0, costDownFlg = 0, playerExpUpFlg = 0, bondPointUpFlg = 0, fundsUpFlg = 0,
                rewardCountUpFlg = 0, rewardRateUpFlg = 0;
        int32_t spineId = 0;
        std::vector<eClearType> clearTypeList;
        eDifficultyState difficultyState = eDifficultyState::NORMAL;
        bool dropGoldBadgeFlg = false;
        std::vector<sDropItemData> dropItemData;
    };
    using Folder = std::shared_ptr<sFolderData>;
    struct sPanelData : sQuestPanelData {
        sPanelData() { m_PanelKind = ePanelKind::FOLDER; }
        Folder m_FolderData;
    };

    QuestSelectBaseTitleForm() {
        JobAdd([this] { JobExec(); });
    }
    void Destroy() override;
    void SetActive(bool active) override;  // its touches, for a while
    virtual void SetShow();
    virtual void SetColor() {}
    virtual void SetDifficultyState(eDifficultyState state);
    virtual void SetDropBadgeActive(bool) {}
    virtual void OpenState(bool open);
    virtual void FolderOpen();
    virtual void FolderOpenTextureSet(bool open);
    virtual void FolderInfoUpdate(Folder folder) = 0;
    virtual void ChangeDifficultyStateTexture(eDifficultyState state);
    virtual void SetFolderUnlock() {}

    bool IsReady() const { return m_Mode >= MODE::UPDATE; }
    bool OpenFlg() const { return m_FolderData && m_FolderData->openFlg; }
    const Folder& FolderData() const { return m_FolderData; }
    GameUiObject* UiObject() const { return m_UiObj; }
    Vec2 Size() const { return m_Size; }
    void SetNewBadge(Ptr<UiNew02Layout> badge) { m_NewBadgeObj = std::move(badge); }
    void SetEnableTouch(bool enable);
    void SetBtnEnable(bool enable);
    void SetBoostDtlForm(Ptr<BoostDtlForm> form) { m_BoostDtlForm = std::move(form); }
    void SetBoostVipRes(Ptr<BoostVipRes> res) { _boostVipRes = std::move(res); }

    std::function<void(const sFolderData&)> FolderOpenFunc, FolderCloseFunc;
    std::function<void(int32_t listIndex)> FolderUnlock;
    std::function<void()> QuestLimitTime;
    std::function<bool()> GetOpenFlgFunc, GetOpenPanelFlgFunc, GetOpenFolderFlgFunc;
    std::function<int32_t()> GetOpenFolderIndexFunc;
    std::function<float()> GetDropItemIconAnimTimeFunc;
    // The touch of the whole map; the second one also has that of the characters' bars.
    std::function<void(bool active)> MainLayoutActiveSetFunc, MainLayoutActiveScrActiveSetFunc;
    Ref<CanvasRect> RectTrans;  // where the bar lies
    bool ChapterClearPerformanceFlg = false;

protected:
    virtual void JobExec();
    virtual void PanelInitLayout() = 0;
    virtual void BtnInitLayout(eUiBtnType type) = 0;
    virtual void CallBackBtnOnClickLayout(eUiBtnType) {}
    virtual void CallBackBtnDecideLayout(eUiBtnType type) = 0;
    void Bind(Ptr<GameUiObject> layout);
    // The picture out of the first of two packs that has it, else the common one of the first.
    static void SetPicture(GameUiObject& panel, const char* image, const char* const (&packs)[2], int32_t number,
                           int32_t common);
    void ShowOrb(size_t index, const eClearType* type);  // none: the folder has fewer quests

    Ptr<GameUiObject> m_UiObj;
    MODE m_Mode = MODE::INIT;
    Ptr<UiNew02Layout> m_NewBadgeObj;
    Folder m_FolderData;
    Vec2 m_Size;
    bool m_Enable = true;  // the map takes touches
    Ptr<BoostDtlForm> m_BoostDtlForm;
    Ptr<BoostVipRes> _boostVipRes;
};

class QuestSelectTitleForm : public QuestSelectBaseTitleForm {
public:
    static constexpr size_t CLEAR_ORB_IMAGE_NUM = 15;
    static constexpr int32_t TIME_LIMIT_DISPLAY_DAYS = 100;

    Ptr<QuestSelectTitleForm> Setup(Ptr<GameUiObject> layout, Ptr<CardItemLayoutForm> dropItemIcon);
    void SetShow() override;
    void SetColor() override { m_ColorChange = true; }
    void SetDropBadgeActive(bool active) override;
    void FolderInfoUpdate(Folder folder) override;
    void SetFolderUnlock() override;
    void SetTutorialMarkTitlePanel(bool shown);
    static std::string NameText(const std::string& folderName);  // its number larger than the rest

private:
    void JobExec() override;
    void PanelInitLayout() override;
    void BtnInitLayout(eUiBtnType type) override;
    void CallBackBtnOnClickLayout(eUiBtnType type) override;
    void CallBackBtnDecideLayout(eUiBtnType type) override;
    void ButtonState(UiButtonTypes::eState before);
    std::string RestTime() const;
    void ShowLock();
    void ShowVip(bool hasBoosts);
    bool IsOver() const;
    QuestDropBalloon m_Drop;
    bool m_BoostAddFlg = false, m_ColorChange = true, m_IsClickAnimation = false;
};

class QuestSelectCharaTitleForm : public QuestSelectBaseTitleForm {
public:
    static constexpr size_t CLEAR_ORB_IMAGE_NUM = 3;
    static constexpr const char* PACKS[] = {"m_quest_pnl_02_pack_set", "m_quest_pnl_04_pack_set"};
    static void ShowPerson(GameUiObject& panel, const ParamPerson* person);  // none: the common picture
    Ptr<QuestSelectCharaTitleForm> Setup(Ptr<GameUiObject> layout);
    void FolderInfoUpdate(Folder folder) override;
    static std::string NameText(const std::string& folderName);

private:
    void PanelInitLayout() override;
    void BtnInitLayout(eUiBtnType type) override;
    void CallBackBtnDecideLayout(eUiBtnType type) override;
    bool m_BoostAddFlg = false;
};
