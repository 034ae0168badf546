// The talk before it begins: its screen, its data and its voices; and what it leaves behind.
#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasText.h"
#include "engine/canvas/EventTrigger.h"
#include "engine/canvas/ScrollArea.h"
#include "features/salon/SalonMenuBase.h"
#include "features/salon/framework/SalonPresentInfo.h"
#include "features/salon/talk/SalonFormLecture.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/util/AllReady.h"
#include "game/GameUpdate.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiPasteMarking.h"
#include "ui/home/HomeResource.h"

namespace {
constexpr const char* m_LecKeys[] = {"BC", "BC1", "BC2", "CL", "TL", "TR"};
// Entry i names the layout whose image goes into m_CountImage[i], so the order counts, and each
// slot of m_CountImage needs a name here.
constexpr const char* m_DigitNames[] = {"num_a (AbsoluteLayout)", "num_b (AbsoluteLayout)", "num_c (AbsoluteLayout)"};
constexpr const char* PLAYER_VOICES = "gv_morwick";

// The master row may be missing, so it is tested before its sound file is read. Fetching and
// loading both take the name from here and so cannot drift apart.
std::string VoiceBank(const SalonHostessInfo& hostess) {
    auto* row = GameParam::GetSalonHostess(hostess.m_HostessId);
    return row ? "gv_" + row->GetSoundFile() : "";
}
// Under another layout, where that one begins.
SceneObject* PutUnder(SalonFwResBase* loader, SceneObject* parent) {
    SceneObject* root = loader && loader->UiObject() ? loader->UiObject()->Root() : nullptr;
    if (!root || !parent) return nullptr;
    // Position and scale are local, so they are reset only after the move, when they count
    // relative to the new parent.
    root->SetParent(parent);
    root->SetLocalPosition({});
    root->SetLocalScale(1);
    return root;
}
}  // namespace

Ptr<SalonFormLecture> SalonFormLecture::Setup(Loader upres, Loader tsres, Loaders preres, Loaders order,
                                              Ptr<SalonHostessInfo> info) {
    m_LecResList = SalonMenuBase::Info()->m_LecResList;
    m_LvUpRes = std::move(upres);
    m_ThresholdRes = std::move(tsres);
    m_PresentFrameList = std::move(preres);
    m_OrderMenuResList = std::move(order);
    m_Update = &SalonFormLecture::UpdateTalkDataLoad;
    // This step also starts the voice chain, which is why m_UpdateVoiceLoad is not set here.
    m_UpdateDataLoad = &SalonFormLecture::UpdateOrderResourceLoadInit;
    m_HostessInfo = std::move(info);
    m_IntimacyMeter = New<SalonIntimacyMeter>()->Setup(m_HostessInfo);
    m_BackKey.Set(Late(this, &SalonFormLecture::CallbackBackButton_Retire));
    // Stays false for the length of the talk; Tarminate sets it back to true.
    m_HostessInfo->SetWaitChange(false);
    return this;
}

// Returns false and touches nothing until the order menus are ready, then sets up the whole screen
// in a single pass and returns true.
bool SalonFormLecture::IsInit() {
    if (!AllReady(m_OrderMenuResList)) return false;
    SceneObject* canvas = GameUpdate::GetCanvasUI()->Owner();
    SceneObject* screen = canvas->FindBelow("AnchorAdjust");
    InitButtons();
    Ui("BC1").SetRaycastTarget("btn_m_guild_club_lec_talk", true);
    Ui("CL").SetText(eTEXT::INFO_NAME, m_HostessInfo->m_Name);
    if (auto* message = Ui("BC").GetTextView("con_txt_04")) message->Get<CanvasText>()->SetLineSpacing(0.7f);
    InitMood();
    m_Intimacy.Start(static_cast<float>(m_HostessInfo->m_Intimacy));
    SetIntimacyMeter();
    ShowIntimacy();
    InitTouchArea();
    m_HeaderBack.Set(Late(this, &SalonFormLecture::BtnCallbackClose));
    if (auto* levelUp = PutUnder(m_LvUpRes, screen ? screen : canvas)) levelUp->SetActive(false);
    InitPresentIcons();

    if (auto* scroll = Ui("BC").UiBase() ? Ui("BC").UiBase()->ScrollSp() : nullptr) {
        scroll->EndAddView();
        m_PresentScrRect = scroll->m_scrollRect;
        m_PresentScrRect->m_Horizontal = true;
        if (auto* back = m_PresentScrRect->Get<ImageBase>()) back->SetColor({1, 1, 1, 1.0f / 255});
    }
    TimeEnable(false);
    if (auto* count = Ui("CL").Root())
        for (size_t i = 0; i < m_CountImage.size(); ++i)
            if (auto* digit = count->FindBelow(m_DigitNames[i])) m_CountImage[i] = digit->GetBelow<RawImageEx>();
    // Menus count from 0, their places in the layout from 1: menu 0 goes to the place ending in
    // 01. The fixed 0 before the number suits up to nine menus.
    for (size_t i = 0; i < m_OrderMenuResList.size(); ++i)
        Ui("TR").SetAddView(m_OrderMenuResList[i]->UiObject(),
                            "sw_set_m_guild_club_lec_menu_sub_m_guild_club_lec_menu_0" + std::to_string(i + 1));
    RetireButtonEnable(!InTutorial(), true);
    for (auto& [key, layout] : m_LecResList)
        if (layout->UiObject()) layout->UiObject()->SetActive(true);
    MoodEnable(false, false);
    for (auto& [key, layout] : SalonMenuBase::Info()->m_TopResList)
        if (layout->UiObject()) layout->UiObject()->SetActive(false);
    PlayIn("TL", "root_m_guild_club_lec_tl_con_btn_12", "s_00", "s_00");
    m_UpdateHostessFade = &SalonFormLecture::UpdateHostessFadeOut;
    return true;
}

// Wires the buttons of the talk layouts and of the order menus. The callbacks hold a Ref to the
// form and test it at every call, because the talk layouts come from SalonMenuBase and are not
// tied to this form.
void SalonFormLecture::InitButtons() {
    Ref<SalonFormLecture> self = this;
    for (auto* key : m_LecKeys) {
        if (!Ui(key).Root()) continue;
        for (auto* text : Ui(key).Root()->GetAllBelow<CanvasText>()) text->SetRaycastTarget(false);
        for (auto& button : Ui(key).ButtonList()) {
            button->SetCallbackDown([self](auto*, auto& args) {
                if (self) self->CallbackBtnDown(args.btnType);
            });
            button->SetCallbackExit([self](auto* sender, auto& args) {
                if (self) self->CallbackBtnDrag(sender, args.btnType);
            });
            button->SetCallbackAnimEnd([self](auto*, auto& args) {
                if (self) self->CallbackBtnAnimEnd(args.btnType);
            });
            button->SetOnClickSeReq(-1);
        }
    }
    // i is captured by value, so each button reports the index of its own menu. The order is
    // chosen when the press animation ends, not when the finger goes down.
    for (size_t i = 0; i < m_OrderMenuResList.size(); ++i) {
        if (!m_OrderMenuResList[i]->UiObject()) continue;
        for (auto& button : m_OrderMenuResList[i]->UiObject()->ButtonList()) {
            button->SetCallbackAnimEnd([self, i](auto*, auto&) {
                if (self) self->SelectOrder(static_cast<int32_t>(i));
            });
            button->SetOnClickSeReq(-1);
        }
    }
}

void SalonFormLecture::InitMood() {
    using Column = ParamSalonHostess::eParam;
    auto* row = GameParam::GetSalonHostess(m_HostessInfo->m_HostessId);
    // Holds -1 while the mood starts and the bar is created; the real share is set only
    // afterwards. Code that reads it in between meets the negative value.
    m_MoodThresholdPer = -1;
    m_Mood.Start(row ? static_cast<float>(row->GetParam(Column::MOOD_FIRST)) : 0);
    CreateMoodBar();
    auto* line = PutUnder(m_ThresholdRes, Ui("CL").Root());
    if (line) line->SetLocalPosition({SalonDefine::MOOD_THRESHOLD_X, SalonDefine::MOOD_THRESHOLD_Y, 0});
    // The column holds percent, the animation takes a share: 70 becomes 0.7. Without a row the
    // share is 0.
    m_MoodThresholdPer = row ? static_cast<float>(row->GetParam(Column::MOOD_THRESHOLD)) / 100 : 0;
    if (line)
        m_ThresholdRes->UiObject()->SetSibilingLayerAnimeLabelPer(
            "sub_m_guild_club_lec_line_gage_m_guild_club_lec_line", "s_00", "e_00", m_MoodThresholdPer);
}

// A touch anywhere goes on with the talk.
void SalonFormLecture::InitTouchArea() {
    // Prefers an image already lying under the text view. Failing that, it takes a rectangle of
    // its own under the panel, looked up by name first so that a later call makes no second one.
    SceneObject* root = Ui("BC").Root();
    SceneObject* text = root ? root->FindBelow("con_txts_04 (TextView)") : nullptr;
    if (auto* image = text ? text->GetBelow<ImageBase>() : nullptr) {
        m_TextTouchAreaImage = image;
    } else if (SceneObject* panel = root ? root->FindBelow("pnl (AbsoluteLayout)") : nullptr) {
        SceneObject* area = panel->FindChild("screen touch l");
        if (!area) {
            area = SceneObject::CreateRect("screen touch l", panel);
            // Alpha 0 keeps the rectangle unseen. As the first sibling it lies behind the panel's
            // other children, so buttons there get their touches before it does.
            area->Add<RawImageEx>()->SetColor({0, 0, 0, 0});
            area->SetFirstSibling();
        }
        m_TextTouchAreaImage = area->Get<ImageBase>();
        SetTextTouchArea();
    }
    if (!m_TextTouchAreaImage) return;
    auto* trigger = m_TextTouchAreaImage->Owner()->GetOrAdd<EventTrigger>();
    // The trigger may already exist from an earlier setup; without the clear, one tap could call
    // CallbackTalkNext twice.
    trigger->Clear(ePointerEvent::CLICK);
    trigger->Add(ePointerEvent::CLICK, Late(this, &SalonFormLecture::CallbackTalkNext));
    SetTouchArea(true);
}

// Gives each present icon its index as name, as id and as callback argument, so that all three
// point at the same entry of m_PresentFrameList. An icon without a root is skipped, but the others
// keep their numbers.
void SalonFormLecture::InitPresentIcons() {
    Ref<SalonFormLecture> self = this;
    for (size_t i = 0; i < m_PresentFrameList.size(); ++i) {
        auto* icon = m_PresentFrameList[i]->UiObject();
        if (!icon || !icon->Root()) continue;
        icon->Root()->SetName("present_" + std::to_string(i));
        icon->SetRaycastTargetOffOtherButton();
        for (auto& button : icon->ButtonList()) {
            button->SetCallbackAnimEnd([self, i](auto*, auto&) {
                if (self) self->CallbackPresentBtnAnimEnd(static_cast<int32_t>(i));
            });
            button->SetOnClickSeReq(-1);
        }
        auto* info = icon->Root()->GetOrAdd<SalonPresentInfo>();
        info->m_Id = static_cast<int32_t>(i);
        info->m_ItemImage = icon->GetRawImageEx("res_item_0000", "btn");
        info->m_ItemImageEff = icon->GetRawImageEx("res_item_0000", "btn_eff");
        info->m_NameFrame = icon->GetViewbase("sw_btn_m_guild_club_pre_icon_btn_name");
    }
    OrderEnable(false);
}

// The talk layouts come from the list held by SalonMenuBase, so touch callback, animations and
// clock speed are put back here rather than left for the next user of those layouts.
void SalonFormLecture::Tarminate() {
    if (auto* trigger = m_TextTouchAreaImage ? m_TextTouchAreaImage->Get<EventTrigger>() : nullptr)
        trigger->Clear(ePointerEvent::CLICK);
    PlayIn("BC", "sw_anim_m_guild_club_lec_pre_pnl", "st_wait", "st_wait");
    PlayIn("BC", "sw_anim_m_guild_club_lec_talk_pnl_pnl", "st_wait", "st_wait");
    PlayIn("BC1", "sw_anim_m_guild_club_lec_talk_con_btn_07", "st_out", "st_out");
    PlayIn("CL", "sw_anim_m_guild_club_gage_eff_02_base_eff", "st_wait", "st_wait", true);
    Ui("CL").SetLayerDisp("root_m_guild_club_lec_cl_info", false);
    Ui("CL").SetAnimeSpeed(1);  // whoever leaves during a question leaves a clock that stands still
    if (auto* sounds = GameSound::Instance())
        for (int32_t slot : {SalonDefine::VOICE_ID_MORWICK, SalonDefine::VOICE_ID_HOSTESS})
            sounds->UnloadVoiceFile(slot);
    m_HostessInfo->SetWaitChange(true);
}

// --- The talk's data, one table after the other, and the voices beside them

bool SalonFormLecture::UpdateTalkDataLoad() {
    // Two chains advance side by side, and one is done when its pointer is null. On the first call
    // the data step sets up both, so the voice chain gets its first turn on the next call.
    Run(&SalonFormLecture::m_UpdateVoiceLoad);
    Run(&SalonFormLecture::m_UpdateDataLoad);
    // The voices go into their slots only after both chains are done, since the bank files have to
    // be fetched first.
    if (m_UpdateDataLoad || m_UpdateVoiceLoad) return true;
    if (auto* sounds = GameSound::Instance()) {
        sounds->LoadVoice(PLAYER_VOICES, SalonDefine::VOICE_ID_MORWICK);
        sounds->LoadVoice(VoiceBank(*m_HostessInfo), SalonDefine::VOICE_ID_HOSTESS);
    }
    return Next(&SalonFormLecture::UpdateTalkInit);
}
bool SalonFormLecture::UpdateTalkInit() {
    m_UseSelectDataList.clear();
    m_CurrentOrderList.clear();
    m_SpTalkList.clear();
    m_TimeStop = false;
    return Next(&SalonFormLecture::UpdateFadeInit);
}

void SalonFormLecture::UpdateOrderResourceLoadInit() {
    for (auto& bank : {std::string(PLAYER_VOICES), VoiceBank(*m_HostessInfo)}) m_VoiceFiles.Fetch(bank + ".awb");
    m_UpdateVoiceLoad = &SalonFormLecture::UpdateVoiceLoadWait;
    m_Files.Fetch("m_hostess_talk");
    m_UpdateDataLoad = &SalonFormLecture::UpdateTalkResourceLoadWait;
}
// Any state but LOADING ends the wait, whatever the outcome, so the voices cannot hold up the talk
// for good once fetching has stopped.
void SalonFormLecture::UpdateVoiceLoadWait() {
    if (m_VoiceFiles.State() != CriFiles::eState::LOADING) m_UpdateVoiceLoad = nullptr;
}

// Each step reads a table and asks for the next one.
#define TABLE(Wait, List, Then, NextTable, NextWait)                       \
    void SalonFormLecture::Wait() {                                        \
        if (!m_Files.IsReady()) return;                                    \
        using Record = decltype(List)::value_type;                         \
        List = m_Files.Read().Records<Record>(m_HostessInfo->m_HostessId); \
        Then;                                                              \
        m_Files.Fetch(NextTable);                                          \
        m_UpdateDataLoad = &SalonFormLecture::NextWait;                    \
    }
// The chain runs talk, order, select, talk_sp, talk_before, callname. A step returns at once until
// its file is ready, then keeps only this hostess's records. It reads before it fetches, because
// the same m_Files then turns to the next file. ChooseQuestions stands between the two, as it
// needs m_SelectDataList filled. The number of the talk_before file: ids 1 to 3 give 1, id 4 gives
// (4 - 1) / 3 + 1 = 2.
TABLE(UpdateTalkResourceLoadWait, m_TalkDataList, , "m_hostess_order", UpdateOrderResourceLoadWait)
TABLE(UpdateOrderResourceLoadWait, m_OrderDataList, , "m_hostess_select", UpdateSelectResourceLoadWait)
TABLE(UpdateSelectResourceLoadWait, m_SelectDataList, ChooseQuestions(), "m_hostess_talk_sp",
      UpdateTalkSpResourceLoadWait)
// The lines around questions lie in a file for every three hostesses.
TABLE(UpdateTalkSpResourceLoadWait, m_TalkSpDataList, ,
      "m_hostess_talk_before" + std::to_string((m_HostessInfo->m_HostessId - 1) / 3 + 1),
      UpdateTalkBeforeResourceLoadWait)
TABLE(UpdateTalkBeforeResourceLoadWait, m_TalkBeforeDataList, , "m_hostess_callname", UpdateCallNameResourceLoadWait)
#undef TABLE

void SalonFormLecture::ChooseQuestions() {
    // m_NetDesignate may be null, which counts as not first. The talk number goes in as it stood
    // and is overwritten with the one chosen, so the hostess info changes here, before a word is
    // spoken.
    const bool first = SalonNetData::m_NetDesignate && SalonNetData::m_NetDesignate->firstFlg > 0;
    m_HostessInfo->m_TalkNo =
        SalonTalkRules::ChooseQuestions(m_SelectDataList, first, m_HostessInfo->m_TalkNo, m_HostessInfo->m_Rank);
}
// Last of the chain, so not made with TABLE: it fetches nothing more and sets the pointer to null,
// which lets UpdateTalkDataLoad go on.
void SalonFormLecture::UpdateCallNameResourceLoadWait() {
    if (!m_Files.IsReady()) return;
    m_CallNameList = m_Files.Read().Records<SalonCallnameData>(m_HostessInfo->m_HostessId);
    m_UpdateDataLoad = nullptr;
}
