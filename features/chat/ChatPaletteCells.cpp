#include "features/chat/ChatPaletteCells.h"

#include "assets/LayoutCache.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameNgWord.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "features/chat/ChatWritingForm.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "game/GameUpdate.h"
#include "ui/ComKeyboard.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeUtil.h"

namespace {
constexpr int32_t SILENT = -1;
Ptr<GameUiObject> MakePanel(const char* path) {
    auto panel = UiScrollCell::CreateUi(path);
    if (auto* button = panel->GetButton(eUiBtnType::Btn00)) button->SetOnClickSeReq(SILENT);
    panel->SetImageDisp("col", false);
    return panel;
}
}  // namespace

// --- Stamps

void StampCell::Create(const ScrollValue&) {
    m_UiObject = MakePanel(LAYOUT_L_BASE_PATH);
    m_IsFavoriteSetupMode = false;
    m_StampItemId = -1;
}

void StampCell::SetClickEvent(ClickEvent handler) {
    if (!m_UiObject) return;
    m_UiObject->OnClick([self = Ref<StampCell>(this), handler](auto&&...) {
        if (self && handler) handler(self->m_StampItemId);
    });
}

void StampCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* stamp = item.Get<ChatLayoutResTypes::StampInfo>();
    if (!stamp) return;
    m_StampId = stamp->stampId;
    m_StampItemId = stamp->itemId;
    for (const char* face : {"btn", "btn_ef"})
        if (RawImageEx* image = m_UiObject->GetRawImageEx("res_stamp", face, "con_btn_00"))
            LayoutCache::GetStamp(m_StampId, image);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
    ShowFavorite(stamp->hopeOrderNo);
}

void StampCell::ShowFavorite(int32_t hopeOrderNo) {
    const auto digit = [&](const char* name) {
        return Ref<RawImageEx>(m_UiObject->GetRawImageEx(name, "set_ms_chat_cur_unit_00"));
    };
    const HomeUtil::Digits one{digit("img_ms_chat_fr_pk_num_1_1")},
        two{digit("img_ms_chat_fr_pk_num_2_2"), digit("img_ms_chat_fr_pk_num_2_1")};
    const bool numbered = m_IsFavoriteSetupMode && hopeOrderNo >= 0;
    const auto show = [&](const char* name, bool shown) { m_UiObject->SetImageDisp(name, shown); };
    show("img_ms_chat_fr_pk_s_03", m_IsFavoriteSetupMode);
    show("img_ms_chat_fr_pk_s_02", numbered);
    for (auto* row : {&one, &two})
        for (auto& image : *row)
            if (image) image->SetEnabled(false);
    if (numbered)
        HomeUtil::SetNumberImage(hopeOrderNo >= 1 && hopeOrderNo <= 9 ? one : two, hopeOrderNo,
                                 "img_ms_chat_fr_pk_num_{0:00}", m_UiObject->UguiRuntime()->m_uvMan, false);
}

// --- Phrases

void PhraseCell::Create(const ScrollValue&) { m_UiObject = MakePanel(LAYOUT_PANEL_PATH); }

void PhraseCell::SetClickEvent(ClickEvent handler) {
    OnClickEvent = std::move(handler);
    if (m_UiObject) m_UiObject->OnClick(Late(this, &PhraseCell::CallbackBtnClick));
}
void PhraseCell::SetBtnEnable(bool enable) {
    if (m_UiObject) enable ? m_UiObject->SetButtonTouchEnableTempRecover() : m_UiObject->SetButtonTouchEnableTempOff();
}

void PhraseCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* index = item.Get<int32_t>();
    if (!index || !m_ChatForm) return;
    m_PhraseIndex = *index;
    const std::string text = m_ChatForm->GetPhrase(m_PhraseIndex);
    m_UiObject->SetText(0, Units(text) > LENGTH_MAX ? CutUnits(text, LENGTH_MAX - 1) + "…" : text);
    m_UiObject->SetActive(true);
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void PhraseCell::CallbackBtnClick(int32_t type) {
    if (type == eUiBtnType::Btn00 && OnClickEvent) OnClickEvent(m_PhraseIndex);
    if (type != eUiBtnType::Btn01 || !m_ChatForm) return;
    m_ChatForm->SetPhraseLayoutBtnEnable(false);
    ComKeyboard::Instance()->Open(
        GameUpdate::GetCanvasOver(), m_ChatForm->GetPhrase(m_PhraseIndex), ComKeyboard::eHeaderType::INPUT_PHRASE,
        Late(this, &PhraseCell::CallbackKeyboardEvent), LENGTH_MAX, true,
        GameMessage::GetComMes(common_InputDialogComment010), GameMessage::GetComMes(common_InputDialogExp010));
}

void PhraseCell::CallbackKeyboardEvent(const ComKeyboardEventArgs& args) {
    if (!m_ChatForm) return;
    if (!args.Canceled) {
        std::string text = args.Text.empty() ? GameMessage::GetComMes(DEFAULT_MESSAGE + m_PhraseIndex) : args.Text;
        GameNgWord::ChkNgWord(text, GameNgWord::eSearchType::ALL);
        text = CutUnits(text, LENGTH_MAX);
        m_ChatForm->SetPhrase(m_PhraseIndex, text, true);
        if (m_UiObject) m_UiObject->SetText(0, text);
    }
    m_ChatForm->SetPhraseLayoutBtnEnable(true);
}
