#pragma once
#include <array>

#include "framework/screen/MenuStackBase.h"
#include "framework/util/ActMode.h"
#include "game/BackKey.h"
#include "net/CommandCom.h"
#include "net/commands/Quest.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/MenuHomeBase.h"

class CardILayout;
class QuestDetailsForm;

class ClearHistoryCom : public CommandCom<NetQuestGetClearCorps> {
public:
    void SetSendData(int32_t questType, int32_t questId) {
        m_Keys.questType = static_cast<int16_t>(questType), m_Keys.mQuestId = questId;
    }
};

// The window over the quest start window that tells who has cleared the quest, and with whom: a touch on a player opens
// his profile, the button beside him his corps.
class ClearWindowMenuStack : public MenuStackBase {
public:
    ClearWindowMenuStack(QuestDetailsForm* form, int32_t questType, int32_t questId, int64_t userQuestId)
        : m_Form(form), m_QuestType(questType), m_QuestId(questId), m_UserQuestId(userQuestId) {}
    void MenuInsert() override;

private:
    Ref<QuestDetailsForm> m_Form;
    int32_t m_QuestType, m_QuestId;
    int64_t m_UserQuestId;
};

class ClearWindowRes : public HomeResBase {
public:
    using sClearCorpsList = NetQuestGetClearCorps::sClearCorpsList;
    void ContLoad() override;
    void ContInit() override;
    bool IsResReady() override;
    void Destroy() override;
    void InitUI(const ReplyList<sClearCorpsList>& list);
    void FadeIn();
    void FadeOut() { m_UiObj->SetInOutAnimOutReq(); }
    bool IsFading() const;
    Ptr<GameUiObject> m_UiObj;
    std::function<void(int64_t userId)> OnClickCharaIcon;
    std::function<void(const std::vector<UserCharaList>&)> OnClickDetail;

private:
    Ref<UiScrollList> m_ScrollList;
    std::vector<std::shared_ptr<const sClearCorpsList>> m_List;
};

class ClearWindowMenu : public MenuHomeBase {
public:
    ClearWindowMenu();
    void Setup(QuestDetailsForm* form, int32_t questType, int32_t questId, int64_t userQuestId);
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;

private:
    void OnClickClose();
    void OnClickDetail(const std::vector<UserCharaList>& list);
    void Wait();
    void WhenFaded(std::function<void()> then);

    ActMode m_ActMode;
    BackKey m_BackKey;
    Ptr<ClearWindowRes> m_Res;
    Ref<QuestDetailsForm> m_QuestDetailForm;
    NetQuestGetClearCorps::DecodeData m_NetClearHistoryData;
    int64_t m_UserQuestId = -1;
    int32_t m_QuestType = -1, m_QuestId = -1;
    WindowPlace m_Place;
    bool m_WaitModeFlag = false;  // it takes touches
};

class ClearWindowCell : public UiScrollList::CellBase {
public:
    static constexpr size_t MAX_CARD_NUM = 4;
    using CellData = std::shared_ptr<const ClearWindowRes::sClearCorpsList>;
    void Create(const ScrollValue& option) override;  // a ClearWindowRes*
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    void Pressed(eUiBtnType type);
    Ref<ClearWindowRes> m_Owner;
    std::array<Ptr<CardILayout>, MAX_CARD_NUM> m_CardLayoutList;
    CellData m_Data;
};
