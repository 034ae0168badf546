#include "features/chat/ChatWritingForm.h"

#include <algorithm>

#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameNgWord.h"
#include "data/player/GameUser.h"
#include "engine/base/Text.h"
#include "features/chat/ChatPaletteCells.h"
#include "framework/screen/MenuButton.h"
#include "game/GameUpdate.h"
#include "ui/Ask.h"
#include "ui/ComKeyboard.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"

using Type = eUiBtnType;

namespace {
int32_t StampOf(int32_t itemId) {
    auto* item = GameParam::GetItemFromDataIdOrNull(itemId);
    return item ? item->GetParam(ParamItem::EFFICACY1) : 0;
}
}  // namespace

// --- The windows

void ChatWritingRes::CreateStampLayout() {
    m_StampListLayout = CreateUI(UI_STAMP_LIST_LAYOUT, eCanvasType::NONE);
    m_StampScrollList = UiScrollList::Create(m_StampListLayout->UguiRuntime(), m_StampListLayout->UiBase()->ScrollSp(),
                                             UiScrollList::eDirection::V);
    if (m_StampScrollList) m_StampScrollList->Initialize<StampCell>(m_StampCells, 3, 0, 0, 0, 0);
}
void ChatWritingRes::CreatePhraseLayout() {
    m_PhraseListLayout = CreateUI(UI_PHRASE_LIST_LAYOUT, eCanvasType::NONE);
    m_PhraseScrollList = UiScrollList::Create(m_PhraseListLayout->UguiRuntime(),
                                              m_PhraseListLayout->UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    if (m_PhraseScrollList) m_PhraseScrollList->Initialize<PhraseCell>(PHRASE_CASH_MAX, 2, 0, 0, 0, 0);
}
void ChatWritingRes::Destroy() {
    for (auto* list : {&m_StampScrollList, &m_PhraseScrollList})
        if (*list) (*list)->ContReleaseMain();
    m_StampListLayout = m_PhraseListLayout = nullptr;
    HomeResBase::Destroy();
}

// --- Phrases

void ChatWritingForm::ContInitStart() {
    ResetPhrases();
    HomeFormBase::ContInitStart();
}
void ChatWritingForm::ResetPhrases() {
    for (int32_t i = 0; i < PHRASE_NUM; ++i) m_PhraseList[size_t(i)] = ComMes(PhraseCell::DEFAULT_MESSAGE + i);
}
std::string ChatWritingForm::GetPhrase(int32_t index) const {
    return index >= 0 && index < PHRASE_NUM ? m_PhraseList[size_t(index)] : "";
}
void ChatWritingForm::SetPhrase(int32_t index, const std::string& text, bool send_edit) {
    if (index < 0 || index >= PHRASE_NUM) return;
    m_PhraseList[size_t(index)] = text;
    if (send_edit && ChangeEditChatAct) ChangeEditChatAct(index, text, false);
}
void ChatWritingForm::SetPhraseLayoutBtnEnable(bool enable) {
    auto* res = WritingRes();
    if (!res || !res->m_PhraseListLayout) return;
    enable ? res->m_PhraseListLayout->SetButtonTouchEnableTempRecover()
           : res->m_PhraseListLayout->SetButtonTouchEnableTempOff();
}

template <class Cell>
void ChatWritingForm::ForCells(Cells list, void (Cell::*act)(bool), bool value) {
    auto* res = WritingRes();
    if (!res || !(res->*list)) return;
    for (auto& cell : (res->*list)->Cells())
        if (Cell* own = As<Cell>(cell)) (own->*act)(value);
}

void ChatWritingForm::PhraseResetAnswered(eUiBtnType answer) {
    if (answer == Type::Yes) {
        ResetPhrases();
        if (ChangeEditChatAct) ChangeEditChatAct(0, "", true);
        if (auto* res = WritingRes(); res && res->m_PhraseScrollList) res->m_PhraseScrollList->ForceUpdateCells();
    }
    ForCells(&ChatWritingRes::m_PhraseScrollList, &PhraseCell::SetBtnEnable, true);
}

void ChatWritingForm::ClosePhrases() {
    WritingRes()->m_PhraseListLayout->SetInOutAnimOutReq();
    SetPhraseLayoutBtnEnable(false);
}
void ChatWritingForm::CallbackPhraseListBtnClick(int32_t type) {
    if (type == Type::Btn00) ForCells(&ChatWritingRes::m_PhraseScrollList, &PhraseCell::SetBtnEnable, false);
}
void ChatWritingForm::CallbackPhraseListBtnAnimEnd(int32_t type) {
    if (type == Type::Close || type == Type::Scr) ClosePhrases();
    if (type == Type::Btn00) Ask({.text = ComMes(common_PhraseReset)}, this, &ChatWritingForm::PhraseResetAnswered);
}
void ChatWritingForm::CallbackPhraseCellBtnAnimEnd(int32_t index) {
    if (WritingRes()->m_PhraseListLayout->ChkInOutAnimPlayingAll()) return;
    Send(0, GetPhrase(index));
    ClosePhrases();
}

// --- The writing menu

void ChatWritingForm::CallbackMenuLayoutBtnAnimEnd(int32_t type) {
    auto* res = WritingRes();
    if (!res) return;
    if (type == Type::Btn07 && UpdateBtnAction) UpdateBtnAction();
    if (type == Type::Btn00) {
        SetActive(false);
        ComKeyboard::Instance()->Open(GameUpdate::GetCanvasOver(), "", ComKeyboard::eHeaderType::INPUT_MESSAGE,
                                      Late(this, &ChatWritingForm::CallbackKeyboardEvent), SEND_MESSAGE_MAX_SIZE, true,
                                      ComMes(common_InputDialogComment003), ComMes(common_InputDialogExp003));
    } else if (type == Type::Btn01) {
        if (res->m_StampListLayout) res->m_StampListLayout->SetButtonEnableTouch(Type::Scr, true);
        m_StampLayoutStep = res->m_StampListLayout ? eLayoutStep::INIT_LAYOUT : eLayoutStep::RES_CREATE;
    } else if (type == Type::Btn08) {
        if (!res->m_PhraseListLayout) {
            m_PhraseLayoutStep = eLayoutStep::RES_CREATE;
        } else {
            res->m_PhraseListLayout->SetInOutAnimInReq();
            SetPhraseLayoutBtnEnable(true);
        }
    }
}

void ChatWritingForm::CallbackKeyboardEvent(const ComKeyboardEventArgs& args) {
    std::string text = args.Canceled ? std::string() : args.Text;
    GameNgWord::ChkChatNgWord(text);
    text = CutUnits(text, SEND_MESSAGE_MAX_SIZE);
    if (!text.empty()) Send(0, text);
    SetActive(true);
}

bool ChatWritingForm::IsPaletteOpen() const {
    const auto isShown = [](GameUiObject* layout, const char* backdrop) {
        ViewBase* view = layout ? layout->GetViewbase(backdrop) : nullptr;
        return view && view->IsVisible();
    };
    auto* res = WritingRes();
    auto* keyboard = ComKeyboard::GetInstance();
    return (keyboard && keyboard->IsOpen()) ||
           (res && (isShown(res->m_PhraseListLayout, "root_ms_chat_phrase_list_img_c_win_scr_bk") ||
                    isShown(res->m_StampListLayout, "root_ms_chat_stamp_list_img_c_win_scr_bk")));
}

// --- Each frame

void ChatWritingForm::ContWaitMain() {
    ContLists();
    if (ContLayouts()) HomeFormBase::ContWaitMain();
}

void ChatWritingForm::ContLists() {
    auto* res = WritingRes();
    if (!res) return;
    if (UiScrollList* list = res->m_StampScrollList) {
        if (m_StampListStep == eListStep::LOAD) {
            if (list->ContLoadMain()) m_StampListStep = eListStep::SET_ITEM;
        } else if (m_StampListStep == eListStep::SET_ITEM) {
            const auto stamps = [](int32_t index) {
                auto& own = GameUser::m_StampInfoList;
                return size_t(index) < own.size() ? ScrollValue(own[size_t(index)]) : ScrollValue();
            };
            list->SetItemList(int32_t(GameUser::m_StampInfoList.size()), stamps, true);
            list->SetOnClickEevnt([self = Ref<ChatWritingForm>(this)](const ScrollValue& item) {
                if (self) self->CallbackStampCellBtnAnimEnd(*item.Get<int32_t>());
            });
            m_StampListStep = eListStep::END;
        } else if (m_StampListStep == eListStep::UPDATE_ITEM) {
            list->ForceUpdateCells();
            m_StampListStep = eListStep::END;
        }
    }
    if (UiScrollList* list = res->m_PhraseScrollList) {
        if (m_PhraseListStep == eListStep::LOAD) {
            if (list->ContLoadMain()) m_PhraseListStep = eListStep::SET_ITEM;
        } else if (m_PhraseListStep == eListStep::SET_ITEM) {
            list->SetItemList(
                PHRASE_NUM, [](int32_t index) { return ScrollValue(index); }, true);
            list->SetOnClickEevnt([self = Ref<ChatWritingForm>(this)](const ScrollValue& item) {
                if (self) self->CallbackPhraseCellBtnAnimEnd(*item.Get<int32_t>());
            });
            m_PhraseListStep = eListStep::END;
        }
    }
}

// The windows' way to their first showing; false while one is on it.
bool ChatWritingForm::ContLayouts() {
    auto* res = WritingRes();
    if (!res) return true;
    const auto open = [this](GameUiObject& layout, const char* way, int32_t title, auto animEnd, auto click) {
        const auto handler = [this](auto act) {
            return
                [this, act](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) { (this->*act)(args.BtnType()); };
        };
        layout.SetText(0, ComMes(title));
        layout.SetInOutLayer(way);
        m_MenuButton->AddButton(&layout, {}, handler(animEnd), handler(click));
        layout.SetCanvasType(GameUiObject::eCanvasType::OVER);
        layout.SetInOutAnimInReq();
    };
    if (m_StampLayoutStep == eLayoutStep::RES_CREATE) {
        res->CreateStampLayout();
        m_StampLayoutStep = eLayoutStep::INIT_LAYOUT;
        return false;
    }
    if (m_StampLayoutStep == eLayoutStep::INIT_LAYOUT) {
        GameUiObject& layout = *res->m_StampListLayout;
        if (!layout.ChkInitLayout()) return false;
        m_StampLayoutStep = eLayoutStep::NONE;
        open(layout, "root_ms_chat_stamp_list_set_c_win_full", common_CWinHdText27,
             &ChatWritingForm::CallbackStampListBtnAnimEnd, &ChatWritingForm::CallbackStampListBtnClick);
        layout.SetBtnText(Type::Btn01, ComMes(common_SetFavoriteStamp));
        layout.SetBtnText(Type::Btn02, UiMes(ui_OK));
        ShowStampButtons(false);
        SetStampFavoriteMode(m_StampFavoriteEditMode = false);
        if (m_StampListStep == eListStep::END) m_StampListStep = eListStep::SET_ITEM;
        return true;
    }
    if (m_PhraseLayoutStep == eLayoutStep::RES_CREATE) {
        PhraseCell::m_ChatForm = this;
        res->CreatePhraseLayout();
        m_PhraseLayoutStep = eLayoutStep::INIT_LAYOUT;
        return false;
    }
    if (m_PhraseLayoutStep == eLayoutStep::INIT_LAYOUT) {
        GameUiObject& layout = *res->m_PhraseListLayout;
        if (!layout.ChkInitLayout()) return false;
        m_PhraseLayoutStep = eLayoutStep::NONE;
        open(layout, "root_ms_chat_phrase_list_set_ms_chat_phrase", common_CWinHdText28,
             &ChatWritingForm::CallbackPhraseListBtnAnimEnd, &ChatWritingForm::CallbackPhraseListBtnClick);
        layout.SetBtnText(Type::Btn00, UiMes(ui_ChatPhraseReset));
    }
    return true;
}

// --- Stamps

void ChatWritingForm::SetStampInfoList(const ReplyList<StampList>& stampList) {
    auto& own = GameUser::m_StampInfoList;
    own.clear();
    for (const StampList& stamp : stampList) {
        const int32_t order = stamp.seq + 1;
        const bool favorite = stamp.favoriteFlag == 1;
        own.push_back({.itemId = stamp.itemId,
                       .stampId = StampOf(stamp.itemId),
                       .orderNo = order,
                       .hopeOrderNo = favorite ? order : -1,
                       .isFavorite = favorite});
    }
    std::ranges::stable_sort(own, {}, &StampInfo::orderNo);
}

void ChatWritingForm::SetStampFavoriteMode(bool isFavoriteMode) {
    ForCells(&ChatWritingRes::m_StampScrollList, &StampCell::SetFavoriteMode, isFavoriteMode);
}
void ChatWritingForm::ShowStampButtons(bool choosing) {
    GameUiObject& layout = *WritingRes()->m_StampListLayout;
    layout.SetText(0, ComMes(choosing ? common_SetFavoriteStamp : common_CWinHdText27));
    layout.SetButtonVisible(Type::Btn01, !choosing);
    layout.SetButtonVisible(Type::Btn02, choosing);
}
void ChatWritingForm::CloseStamps() {
    GameUiObject& layout = *WritingRes()->m_StampListLayout;
    layout.SetInOutAnimOutReq();
    layout.SetButtonEnableTouch(Type::Scr, false);
}

void ChatWritingForm::CallbackStampListBtnClick(int32_t type) {
    auto& own = GameUser::m_StampInfoList;
    if (type == Type::Btn01) {
        SetStampFavoriteMode(m_StampFavoriteEditMode = true);
        m_StampInfoListBackup = own;
    } else if (type == Type::Btn02) {
        SetStampFavoriteMode(m_StampFavoriteEditMode = false);
        SetStampFavorite();
    } else if (type == Type::Close && m_StampFavoriteEditMode) {
        SetStampFavoriteMode(false);
        own = m_StampInfoListBackup;
    } else {
        return;
    }
    m_StampListStep = eListStep::UPDATE_ITEM;
}
void ChatWritingForm::CallbackStampListBtnAnimEnd(int32_t type) {
    if (type == Type::Btn01 || type == Type::Btn02) return ShowStampButtons(type == Type::Btn01);
    if (type == Type::Close && m_StampFavoriteEditMode) {
        m_StampFavoriteEditMode = false;
        ShowStampButtons(false);
    } else if (type == Type::Close || (type == Type::Scr && !m_StampFavoriteEditMode)) {
        CloseStamps();
    }
}

void ChatWritingForm::CallbackStampCellBtnAnimEnd(int32_t itemId) {
    auto* res = WritingRes();
    if (res->m_StampListLayout && res->m_StampListLayout->ChkInOutAnimPlayingAll()) return;
    const int32_t stampId = StampOf(itemId);
    if (!m_StampFavoriteEditMode) {
        Send(stampId, "");
        return CloseStamps();
    }
    auto& own = GameUser::m_StampInfoList;
    int32_t removed = -1;
    for (StampInfo& stamp : own) {
        if (stamp.stampId != stampId) continue;
        const auto favorites = static_cast<int32_t>(std::ranges::count(own, true, &StampInfo::isFavorite));
        if (stamp.isFavorite) {
            removed = stamp.hopeOrderNo;
            stamp.hopeOrderNo = -1, stamp.isFavorite = false;
        } else if (favorites < MAX_FAVORITE_STAMP_NUM) {
            stamp.hopeOrderNo = favorites + 1, stamp.isFavorite = true;
        }
    }
    if (removed >= 0)
        for (StampInfo& stamp : own)
            if (stamp.hopeOrderNo > removed) --stamp.hopeOrderNo;
    m_StampListStep = eListStep::UPDATE_ITEM;
}

void ChatWritingForm::SetStampFavorite() {
    std::vector<StampInfo> chosen;
    std::ranges::copy_if(GameUser::m_StampInfoList, std::back_inserter(chosen), &StampInfo::isFavorite);
    std::ranges::stable_sort(chosen, {}, &StampInfo::hopeOrderNo);
    std::vector<int32_t> ids;
    for (auto& stamp : chosen) ids.push_back(stamp.itemId);
    if (EditFavoriteStampAct)
        EditFavoriteStampAct(std::move(ids), Late(this, &ChatWritingForm::CompleteEditFavoriteStamp));
}
void ChatWritingForm::CompleteEditFavoriteStamp(const ReplyList<StampList>& stampList) {
    if (!stampList.IsPresent()) return;
    SetStampInfoList(stampList);
    auto* res = WritingRes();
    if (!res || !res->m_StampScrollList) return;
    res->m_StampScrollList->ForceUpdateCells();
    res->m_StampScrollList->ScrollTo(0, 0.01f);
}
