#pragma once
#include <array>

#include "data/player/ChatLayoutResTypes.h"
#include "engine/base/ReplyList.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class ComKeyboard;
class UiScrollList;
struct ComKeyboardEventArgs;
struct StampList;

// The windows of stamps and phrases, which are made when they are first asked for.
class ChatWritingRes : public HomeResBase, public ChatLayoutResTypes {
public:
    static constexpr int32_t PHRASE_CASH_MAX = 8;
    static constexpr const char *UI_STAMP_LIST_LAYOUT = "Layout/ms_chat/root_ms_chat_stamp_list_layout_root",
                                *UI_PHRASE_LIST_LAYOUT = "Layout/ms_chat/root_ms_chat_phrase_list_layout_root";
    void CreateStampLayout();
    void CreatePhraseLayout();
    void Destroy() override;

    Ptr<GameUiObject> m_StampListLayout, m_PhraseListLayout;
    Ref<UiScrollList> m_StampScrollList, m_PhraseScrollList;

protected:
    explicit ChatWritingRes(int32_t stampCells) : m_StampCells(stampCells) {}

private:
    int32_t m_StampCells;
};

// What a chat sends: typed texts, stamps, phrases. The owner fills the requests.
class ChatWritingForm : public HomeFormBase {
public:
    using StampInfo = ChatLayoutResTypes::StampInfo;
    using StampTask = std::function<void(const ReplyList<StampList>& stampList)>;
    static constexpr int32_t SEND_MESSAGE_MAX_SIZE = 100, TAB_MAX = 3, MAX_FAVORITE_STAMP_NUM = 20, PHRASE_NUM = 8;
    ENUM(eLayoutStep, NONE, RES_CREATE, INIT_LAYOUT);
    ENUM(eListStep, NONE, LOAD, SET_ITEM, UPDATE_ITEM, END);

    std::function<void(int16_t msgType, int64_t user_id, int32_t stamp_id, const std::string& msg)> SendMessage;
    std::function<void(int32_t index, const std::string& text, bool resetAll)> ChangeEditChatAct;
    std::function<void(std::vector<int32_t> stampItemId, StampTask task)> EditFavoriteStampAct;
    std::function<void()> UpdateBtnAction;  // loads the room again

    void ContInitStart() override;
    void ContWaitMain() override;

    // The player's stamps, in their order, as the server lists them.
    static void SetStampInfoList(const ReplyList<StampList>& stampList);

    std::string GetPhrase(int32_t index) const;
    void SetPhrase(int32_t index, const std::string& text, bool send_edit);
    void SetPhraseLayoutBtnEnable(bool enable);

    void CallbackMenuLayoutBtnAnimEnd(int32_t type);
    void CallbackStampCellBtnAnimEnd(int32_t itemId);
    void CallbackPhraseCellBtnAnimEnd(int32_t index);
    void SetStampFavoriteMode(bool isFavoriteMode);
    void SetStampFavorite();
    void CompleteEditFavoriteStamp(const ReplyList<StampList>& stampList);

protected:
    virtual ChatWritingRes* WritingRes() const = 0;
    virtual void Send(int32_t stamp_id, const std::string& msg) = 0;  // into the room shown
    bool IsPaletteOpen() const;  // or a text is being entered: the back key is theirs

private:
    using Cells = Ref<UiScrollList> ChatWritingRes::*;
    template <class Cell>
    void ForCells(Cells list, void (Cell::*act)(bool), bool value);
    void ResetPhrases();
    void PhraseResetAnswered(eUiBtnType answer);
    void ContLists();
    bool ContLayouts();
    void CallbackKeyboardEvent(const ComKeyboardEventArgs& args);
    void CallbackStampListBtnClick(int32_t type);
    void CallbackStampListBtnAnimEnd(int32_t type);
    void CallbackPhraseListBtnClick(int32_t type);
    void CallbackPhraseListBtnAnimEnd(int32_t type);
    void ShowStampButtons(bool choosing);
    void CloseStamps();
    void ClosePhrases();

    std::array<std::string, PHRASE_NUM> m_PhraseList;
    std::vector<StampInfo> m_StampInfoListBackup;
    eLayoutStep m_StampLayoutStep = eLayoutStep::NONE, m_PhraseLayoutStep = eLayoutStep::NONE;
    eListStep m_StampListStep = eListStep::LOAD, m_PhraseListStep = eListStep::LOAD;
    bool m_StampFavoriteEditMode = false;
};
