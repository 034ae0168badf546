#pragma once
#include "features/profile/ProfileCom.h"
#include "ui/UiScrollList.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class CardWideItemLayout;
class RawImageEx;

// A plate in the list, with its mark and rank while favourites are chosen.
class EventPlateCell : public UiScrollList::CellBase {
public:
    struct EventPlateInfo {
        int32_t itemId = 0, orderNo = 0;
        bool isFavorite = false;
        int32_t hopeOrderNo = 0;  // its rank from 1; below 1: none
    };
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClickEvent) override;
    void SetFavoriteMode(bool flag) { m_IsFavoriteSetupMode = flag; }

private:
    Ptr<CardWideItemLayout> m_PlateCardILayout;
    std::vector<Ref<RawImageEx>> m_One_SelectNoImage, m_Two_SelectNoImage;
    int32_t m_PlateItemId = -1;
    bool m_IsFavoriteSetupMode = false;
};

class StatusPlateListRes : public HomeResBase {
public:
    static constexpr int32_t PLATE_CASH_MAX = 16;
    void Destroy() override;
    bool IsResReady() override;
    void ContLoad() override;
    GameUiObject* BottomUiLayout() const { return m_BottomUiObject; }
    GameUiObject* ScrUiLayout() const { return m_ScrUiObject; }
    GameUiObject* RootLayout() const { return m_UiObject; }
    UiScrollList* PlateScrollList() const { return m_PlateScrollList; }

    Ptr<GameUiObject> m_BottomUiObject, m_ScrUiObject, m_UiObject;
    Ref<UiScrollList> m_PlateScrollList;
};

// The second page of a profile: the player's event plates.
class StatusPlateListForm : public HomeForm<StatusPlateListRes> {
public:
    using EventPlateInfo = EventPlateCell::EventPlateInfo;
    using GetReply = NetEventPlateGetEventPlateList::DecodeData;
    using EditReply = NetEventPlateEditFavoriteEventPlateList::DecodeData;

    void ContInitStart() override;
    void Close();
    bool IsClose() const;
    bool IsInitEnd() const { return m_InitEndFlag; }

    // Set by the frame: sends the request.
    std::function<void(int64_t userId, int16_t getType, std::function<void(const GetReply&)> done)> GetFavoritePlateAct;

protected:
    static constexpr int16_t GET_TYPE = 1;
    virtual void OnButton(eUiBtnType /*type*/) {}
    void Init(bool editable);
    void Show();
    void ShowIn();
    void SetList(const ReplyList<EventPlateList>& list);
    void GiveList(std::function<void(int32_t itemId)> onClick);
    void ShowPlates(bool shown);
    void ShowNoPlates(bool shown);
    UiScrollList* List() const { return m_Res ? m_Res->PlateScrollList() : nullptr; }
    GameUiObject& Buttons() const { return *m_Res->m_UiObject; }

    std::vector<EventPlateInfo> m_EventPlateList;
    bool m_InitEndFlag = false;
};

// One's own, of which up to 12 can be made favourites. The first of them stands on the first page.
class MenuUiStatusPlayerPlateListForm : public StatusPlateListForm {
public:
    static constexpr int32_t MAX_FAVORITE_PLATE_NUM = 12;
    ENUM(eStep, NONE, INIT, LOAD, REQ_LIST, SET_ITEM, UPDATE_ITEM, END);

    void ContInitStart() override;
    void ContWaitMain() override;
    void Open(bool isFavoriteEditMode);
    void CancelFavoriteEditMode();
    bool IsFavoriteEditMode() const { return m_FavoriteEditMode; }
    int32_t FavoritePlateId() const { return m_FavoritePlateId; }
    bool FavoritePlateFlag() const { return m_FavoritePlateFlag; }

    void CallbackPlateCellBtnAnimEnd(int32_t itemId);
    // Marks a plate as the last favourite, or takes its mark away and closes the gap.
    static void Mark(std::vector<EventPlateInfo>& plates, int32_t itemId);
    static std::vector<int32_t> Favorites(const std::vector<EventPlateInfo>& plates);  // by rank

    std::function<void(const std::vector<int32_t>& plateItemId, std::function<void(const EditReply&)> done)>
        EditFavoritePlateAct;

protected:
    void OnButton(eUiBtnType type) override;

private:
    bool IsShown() const;
    void BeginEdit();
    void EndEdit();
    void Save();
    void SetFavoriteEditMode(bool flag);
    void CompleteEditPlateList(const EditReply& data);

    eStep m_Step = eStep::NONE;
    std::vector<EventPlateInfo> m_EventPlateListBackup;
    OwnHeader m_Header;  // while favourites are chosen
    int32_t m_FavoritePlateId = -1;
    bool m_FavoriteEditMode = false, m_EditReq = false, m_FavoritePlateFlag = false;
};

class MenuUiStatusFriendPlateListForm : public StatusPlateListForm {
public:
    ENUM(eStep, NONE, INIT, WAIT, LOAD, REQ_LIST, SET_ITEM, END);
    void ContInitStart() override;
    void ContWaitMain() override;
    void Open();
    void SetFriendUserId(int64_t userId) { m_FriendUserId = userId; }

    int64_t m_FriendUserId = -1;

private:
    eStep m_Step = eStep::NONE;
};
