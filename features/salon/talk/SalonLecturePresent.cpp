// A present for the hostess: the chance for it, the window with what the player has, and her thanks.
#include <cmath>

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/ScrollArea.h"
#include "features/salon/framework/SalonPresentInfo.h"
#include "features/salon/talk/SalonFormLecture.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "game/GameUpdate.h"
#include "ui/UiMenuBase.h"

namespace {
constexpr const char *WINDOW = "sw_anim_m_guild_club_lec_pre_pnl", *ICON = "sw_anim_m_guild_club_pre_icon_con_btn_00",
                     *CHANCE = "sw_anim_m_guild_club_present_chance_gage_m_guild_club_lec_cover_eff_7";
constexpr const char *RIGHT_ARROW = "sw_anim_m_guild_club_arrow_con_btn_13",
                     *LEFT_ARROW = "sw_anim_m_guild_club_arrow_con_btn_14";
constexpr const char *NO_TALK = "プレゼント会話IDエラー", *NO_PRESENT = "プレゼントを所持していません";
ENUM(eMessage, CANCEL = 223, COUNT = 1592);  // of the UI texts; of the common ones
constexpr int32_t COUNT_MAX = 999, TIME_WITHOUT_DATA = 30;
constexpr float ICON_WIDTH = SalonDefine::PRE_ICON_WIDTH, ARROW_MARGIN = 30;
}  // namespace

// Time-up and cancel leave no valid index here: a negative id becomes a huge number when cast to
// size_t, so it fails the comparison and gives -1 like any other index out of range.
int32_t SalonFormLecture::PresentSelectId() const {
    const auto chosen = static_cast<size_t>(m_SelectPresentId);
    return chosen < PresentNum() ? m_PresentSelectData->m_PreDataInfoList[chosen].ItemId : -1;
}
// The smaller of the two lists counts, and 0 when there is no data. An index below this number is
// therefore valid in both m_PreDataInfoList and m_PresentFrameList, and m_PresentSelectData holds
// a value; the loops below rely on that.
size_t SalonFormLecture::PresentNum() const {
    return m_PresentSelectData ? std::min(m_PresentSelectData->m_PreDataInfoList.size(), m_PresentFrameList.size()) : 0;
}

// A full mood gauge rules a present out before any random number is drawn. The ratio belongs to
// the question asked last, so at least one question must have been asked before this is called.
bool SalonFormLecture::ChkPresentChance() const {
    return !m_MoodMax && RandomInt(0, 100) < m_UseSelectDataList.back().m_PreTalkRatio;
}

// --- Its data

bool SalonFormLecture::UpdatePresentTalkDataLoadInit() {
    // While this is empty, UpdateSelectAddMoodEffectWait takes its points from the answer. It is
    // filled again only in UpdatePresentAfterTalkInit.
    m_PresentChanceMood.reset();
    // A second chain of steps runs inside this one: m_UpdatePresentTalkDataLoad points to the
    // loading step in hand, and null means that both files have been read.
    m_UpdatePresentTalkDataLoad = &SalonFormLecture::UpdatePresentBeforeTalkResourceLoadInit;
    return Next(&SalonFormLecture::UpdatePresentTalkDataLoadWait);
}
// Runs the loading step of the moment, then looks at the pointer. The last loading step sets it to
// null, and the talk goes on in that same frame.
bool SalonFormLecture::UpdatePresentTalkDataLoadWait() {
    Run(&SalonFormLecture::m_UpdatePresentTalkDataLoad);
    return m_UpdatePresentTalkDataLoad || Next(&SalonFormLecture::UpdatePresentBeforeTalkInit);
}
void SalonFormLecture::UpdatePresentBeforeTalkResourceLoadInit() {
    m_Files.Fetch("m_hostess_present_before");
    m_UpdatePresentTalkDataLoad = &SalonFormLecture::UpdatePresentBeforeTalkResourceLoadWait;
}
// Both files go through m_Files one after the other, so the second is fetched only after the first
// has been read.
void SalonFormLecture::UpdatePresentBeforeTalkResourceLoadWait() {
    if (!m_Files.IsReady()) return;
    m_PresentTalkDataList = m_Files.Read().Records<SalonHostessPresentBeforeData>(m_HostessInfo->m_HostessId);
    // Lines of other talks are dropped here once, so the later filters need to look only at the
    // select number.
    std::erase_if(m_PresentTalkDataList, [&](auto& line) { return line.m_TalkNo != Question().m_PreTalkNo; });
    m_Files.Fetch("m_hostess_present_select");
    m_UpdatePresentTalkDataLoad = &SalonFormLecture::UpdatePresentSelectResourceLoadWait;
}
void SalonFormLecture::UpdatePresentSelectResourceLoadWait() {
    if (!m_Files.IsReady()) return;
    // Emptied first, so that a talk without a matching record leaves no data from an earlier one.
    // The window then shows NO_TALK and uses TIME_WITHOUT_DATA. If several records match, the last
    // one stays.
    m_PresentSelectData.reset();
    for (auto& choice : m_Files.Read().Records<SalonHostessPresentSelectData>(m_HostessInfo->m_HostessId))
        if (choice.m_TalkNo == Question().m_PreTalkNo) m_PresentSelectData = choice;
    m_UpdatePresentTalkDataLoad = nullptr;
}

// --- Before the choice

bool SalonFormLecture::UpdatePresentBeforeTalkInit() {
    // Select number 0 marks what she says before the choice. The other lines stay in
    // m_PresentTalkDataList, from which UpdatePresentAfterTalkInit picks her reaction.
    QueueLines(m_PresentTalkDataList, [](auto& line) { return line.m_Talk.m_SelectNo == 0; });
    NextIconEnable(true);
    return Next(&SalonFormLecture::UpdatePresentBeforeTalkMain);
}
bool SalonFormLecture::UpdatePresentBeforeTalkMain() {
    return SayBeforeChoice(&SalonFormLecture::UpdatePresentBeforeTalkWait) ||
           Next(&SalonFormLecture::UpdatePresentInit);
}
bool SalonFormLecture::UpdatePresentBeforeTalkWait() { return WaitForTap(); }

bool SalonFormLecture::UpdatePresentInit() {
    // The talk panel goes out before the window comes; UpdatePresentAfterTalkInit brings it back
    // for her thanks.
    PlayIn("BC", "sw_anim_m_guild_club_lec_talk_pnl_pnl", "st_out_01", "st_out_01");
    PlayIn("BC1", CHANCE, "s_00", "e_00");
    SeSys(eSeSys::CABA_PRESENT_CHANCE_TIME);
    Ui("BC").SetBtnText(static_cast<eUiBtnType>(eBTN::PRE_CANCEL), GameMessage::GetUiMes(eMessage::CANCEL));
    return Next(&SalonFormLecture::UpdatePresentChanceAnimWait);
}
bool SalonFormLecture::UpdatePresentChanceAnimWait() {
    return Ui("BC1").ChkLayerAnimePlayingSibling(CHANCE) || Next(&SalonFormLecture::UpdatePresentUiOpenInit);
}

// --- The window

bool SalonFormLecture::UpdatePresentUiOpenInit() {
    PresentUiOpen();
    if (auto* menu = Ui("BC").UiBase(); menu && menu->ScrollSp()) menu->ScrollSp()->RemoveAllView(false);
    return Next(&SalonFormLecture::UpdatePresentInitWait);
}
void SalonFormLecture::PresentUiOpen() {
    m_IsPresentPhase = true;
    auto& window = Ui("BC");
    window.SetText(0, m_PresentSelectData ? ChangeTextCode(m_PresentSelectData->m_Talk.m_Text) : NO_TALK);
    window.SetText(2, PresentNum() > 0 ? "" : NO_PRESENT);
    PlayIn("BC", WINDOW, "go_in_01", "st_in_01");
    PresentIconAnime("go_in_01", "st_in_01");
    PresentLeftCursorEnable(false);
    PresentRightCursorEnable(false);
    m_HostessInfo->SetTouchEnable(false);
    // The last question's answer may still stand here. If that was a time-up, UpdatePresentSelect
    // would close the window in its first frame.
    m_UserSelectNo = -1;
    // Time-up is the outcome until something else is chosen, so when the clock runs out nothing
    // more has to be stored. A press on an icon or the back key overwrites it.
    m_SelectPresentId = SalonDefine::SELECT_PRESENT_TIMEUP;
}
void SalonFormLecture::PresentIconAnime(const char* from, const char* to) {
    for (auto& icon : m_PresentFrameList)
        if (icon->UiObject()) icon->UiObject()->SetSibilingLayerAnime(ICON, from, to, false);
}

bool SalonFormLecture::UpdatePresentInitWait() {
    // Set before the count-down starts; TimeCount takes it down only once UpdatePresentSelect is
    // running.
    m_SelectTime = m_PresentSelectData ? m_PresentSelectData->m_Timelimit : TIME_WITHOUT_DATA;
    SceneObject* area = Ui("BC").Root() ? Ui("BC").Root()->FindBelow("scr (ScrollView)") : nullptr;
    // Few icons stand in the middle.
    const auto shown = static_cast<float>(std::min<size_t>(PresentNum(), SalonDefine::PRESENT_DISP_MAX));
    // Half the row's length is taken off the middle of the area: with 3 icons the first stands one
    // icon width left of the middle, plus the fixed 16. With a single icon nothing is taken off.
    // The count is a float already, so 0 presents cannot wrap round in the subtraction.
    m_PrePanelStartX =
        (area && area->GetRect() ? area->GetRect()->Width() : 0) * 0.5f + 16 - (shown - 1) * ICON_WIDTH * 0.5f;
    return Next(&SalonFormLecture::UpdatePresentMain);
}

// Fills the window once and hands over to UpdatePresentSelect. It goes through all frames, not
// just the used ones, so that surplus frames from a longer list are switched off.
bool SalonFormLecture::UpdatePresentMain() {
    auto* menu = Ui("BC").UiBase();
    auto* scroll = menu ? menu->ScrollSp() : nullptr;
    for (size_t i = 0; i < m_PresentFrameList.size(); ++i) {
        GameUiObject* icon = m_PresentFrameList[i]->UiObject();
        if (!icon) continue;
        icon->SetActive(i < PresentNum());
        if (i >= PresentNum()) continue;
        const int32_t item = m_PresentSelectData->m_PreDataInfoList[i].ItemId;
        const int32_t owned = GameUser::GetOwnerItemNumFromDbId(item);
        auto* row = GameParam::GetItemFromDataId(item);
        icon->SetText(0, row->m_Name);
        // The number is capped and a plus sign tells that there are more: 1200 shows as 999 with
        // "+", while exactly 999 shows without it.
        icon->SetText(1, GameMessage::GetComMes(eMessage::COUNT, {ToText(std::clamp(owned, 0, COUNT_MAX))}) +
                             (owned > COUNT_MAX ? "+" : ""));
        icon->SetTextureSlice("img_m_guild_club_present_icon",
                              "img_m_guild_club_present_icon_" + ToTextPadded(row->GetParam(ParamItem::PICTURE_ID), 4));
        // Icons stand side by side from m_PrePanelStartX, so icon 2 begins two icon widths further
        // right.
        if (scroll)
            scroll->AddView(icon->Root(), m_PrePanelStartX + ICON_WIDTH * static_cast<float>(i),
                            SalonDefine::PRE_ICON_Y_OFFSET);
        icon->SetButtonForceOff(eUiBtnType::Btn00, owned > 0);
    }
    if (scroll) {
        // The content is made as wide as the whole row, or the icons at its end could not be
        // scrolled into view. Its height stays as it was.
        if (scroll->m_contentLayout)
            scroll->m_contentLayout->SetMin(
                {ICON_WIDTH * static_cast<float>(PresentNum()), scroll->m_contentLayout->MinHeight()});
        // Kept for PresentScroll and the arrow buttons, which move this rectangle. It starts at x
        // 0, the left end of the row, and grows negative as the row moves left.
        m_Content = scroll->m_scrollRange;
        if (m_Content) m_Content->SetAnchoredPosition({0, m_Content->AnchoredPosition().y});
        if (m_PresentScrRect) m_PresentScrRect->SetEnabled(PresentNum() > SalonDefine::PRESENT_DISP_MAX);
    }
    // Set only when the window is filled; PresentUiClose clears it again.
    m_PresentBackKey.Set(Late(this, &SalonFormLecture::CallbackBackButton_Present));
    return Next(&SalonFormLecture::UpdatePresentSelect);
}

// Runs each frame while the window is open. Only a time-up is handled here; a chosen present and a
// cancel come in through the two callbacks below, which lead to PresentClose themselves.
bool SalonFormLecture::UpdatePresentSelect() {
    if (m_PresentScrRect) m_PresentScrRect->m_Horizontal = true;
    for (size_t i = 0; i < PresentNum(); ++i) {
        auto* info = m_PresentFrameList[i]->UiObject()->Root()->Get<SalonPresentInfo>();
        const int32_t picture = GameParam::GetItemFromDataId(m_PresentSelectData->m_PreDataInfoList[i].ItemId)
                                    ->GetParam(ParamItem::PICTURE_ID);
        for (RawImageEx* image : {info->m_ItemImage.Get(), info->m_ItemImageEff.Get()})
            if (image) LayoutCache::GetIconItem(picture, image);
    }
    PresentScroll();
    TimeCount();
    // TimeCount sets this value once the time is used up.
    if (m_UserSelectNo != SalonHostessSelectData::TIMEUP) return true;
    ShowTimeOver();
    PresentClose();
    return true;
}

// A press counts only while the choice is running and no other step is pending in
// m_PresentDragUpdate. The index is checked as well, a negative one failing as a huge size_t, and
// so is the number owned, since presents the player has none of are also in the row.
void SalonFormLecture::CallbackPresentBtnAnimEnd(int32_t icon) {
    const auto chosen = static_cast<size_t>(icon);
    if (m_PresentDragUpdate || m_RetBtnOn || m_Update != &SalonFormLecture::UpdatePresentSelect ||
        chosen >= PresentNum() ||
        GameUser::GetOwnerItemNumFromDbId(m_PresentSelectData->m_PreDataInfoList[chosen].ItemId) <= 0)
        return;
    m_SelectPresentId = icon;
    SeSys(eSeSys::CABA_DEC);
    // Closing is left as a pending step. While it is set, further presses and the back key are
    // turned away, so the first choice stands.
    m_PresentDragUpdate = &SalonFormLecture::PresentClose;
    // Set for a chosen present, not for a cancel or a time-up.
    m_NetPresent = true;
}

// Does nothing while a chosen present is about to close the window or while the player is being
// asked about leaving. Otherwise it closes at once.
void SalonFormLecture::CallbackBackButton_Present() {
    if (m_PresentDragUpdate || m_UpdateRetire) return;
    m_SelectPresentId = SalonDefine::SELECT_PRESENT_CANCEL;
    PresentClose();
}
// Sets m_Update directly, because it is called from the callbacks as well as from within a step.
void SalonFormLecture::PresentClose() {
    PresentUiClose();
    m_Update = &SalonFormLecture::StartPresentAfterTalk;
}
void SalonFormLecture::PresentUiClose() {
    m_IsPresentPhase = false;
    PlayIn("BC", WINDOW, "go_out_01", "st_out_01");
    PresentIconAnime("go_out_01", "st_out_01");
    // If the clock runs out while a chosen present is still pending, the window closes only once.
    m_PresentDragUpdate = nullptr;
    PresentLeftCursorEnable(false);
    PresentRightCursorEnable(false);
    TimeEnable(false);
    // Otherwise a back press during her thanks would close the window again and start the thanks
    // from the beginning.
    m_PresentBackKey.Clear();
}

// --- Her thanks

bool SalonFormLecture::StartPresentAfterTalk() {
    SetTouchArea(false);
    m_HostessInfo->SetTouchEnable(false);
    return Next(&SalonFormLecture::UpdatePresentAfterTalkInit);
}
// Turns the outcome into points, a grade and a select number. A chosen present uses its own
// record; a cancel and a time-up share m_TimeupPoint and differ only in their pattern; without
// data the empty record stands.
bool SalonFormLecture::UpdatePresentAfterTalkInit() {
    using Pattern = SalonPresentDataInfo::ePATTERN;
    m_SelectPresentInfo = {};
    if (m_PresentSelectData && m_SelectPresentId >= 0)
        m_SelectPresentInfo = m_PresentSelectData->m_PreDataInfoList[static_cast<size_t>(m_SelectPresentId)];
    else if (m_PresentSelectData)
        m_SelectPresentInfo = {
            m_SelectPresentId == SalonDefine::SELECT_PRESENT_TIMEUP ? Pattern::TIMEUP : Pattern::CANCEL, -1,
            m_PresentSelectData->m_TimeupPoint};
    // From here UpdateSelectAddMoodEffectWait uses these points in place of the answer's, even
    // when they are 0, because it asks only whether a value is there.
    m_PresentChanceMood = m_SelectPresentInfo.Point;
    m_ReserveEffect = SalonTalkRules::GradeOf(m_SelectPresentInfo);
    const int32_t selectNo = SalonTalkRules::SelectNoOf(m_SelectPresentInfo);
    QueueLines(m_PresentTalkDataList, [&](auto& line) { return line.m_Talk.m_SelectNo == selectNo; });
    // The panel still holds the text from before the choice, so it is emptied before it is shown
    // again.
    SetTalkMessage({}, -1, {}, -1);
    TalkPanel(true);
    NextIconEnable(true);
    return Next(&SalonFormLecture::UpdatePresentAfterTalkMain);
}
bool SalonFormLecture::UpdatePresentAfterTalkMain() {
    return SayNext(&SalonFormLecture::UpdatePresentAfterTalkWait, true) ||
           Next(&SalonFormLecture::UpdatePresentAfterTalkEndCheck);
}
bool SalonFormLecture::UpdatePresentAfterTalkWait() { return WaitForTap(); }
bool SalonFormLecture::UpdatePresentAfterTalkEndCheck() {
    if (!IsMoodSettled()) return true;
    // Goes on without looking at how many questions are left, unlike UpdateAfterTalkEndCheck. With
    // the mood at 0 the talk breaks off instead, and m_RetUpdate is cleared so that no way back
    // remains.
    if (m_Mood.m_MoodCurrent != 0) return Next(&SalonFormLecture::UpdateNetConnect);
    m_RetUpdate = nullptr;
    return Next(&SalonFormLecture::UpdateRetire);
}

// --- Scrolling

void SalonFormLecture::PresentLeftCursorEnable(bool show) { Ui("BC").SetLayerDisp(LEFT_ARROW, show); }
void SalonFormLecture::PresentRightCursorEnable(bool show) { Ui("BC").SetLayerDisp(RIGHT_ARROW, show); }

void SalonFormLecture::PresentScroll() {
    if (!m_PresentSelectData || !m_Content || Ui("BC").ChkLayerAnimePlayingSibling(WINDOW)) return;
    // The right arrow shows while the row can go further: with 8 presents, until x comes within
    // ARROW_MARGIN of -3 icon widths. With 5 or fewer the limit is 0 or more, so at x 0 it stays
    // hidden.
    const float x = m_Content->AnchoredPosition().x, beyond = 5.0f - static_cast<float>(PresentNum());
    PresentRightCursorEnable(x > ICON_WIDTH * beyond + ARROW_MARGIN);
    PresentLeftCursorEnable(x < -ARROW_MARGIN);
    Run(&SalonFormLecture::m_BtnScollUpdate);
    m_CarsorAnim += GameUpdate::GetFrameSec();
    // Taking off 1 instead of setting 0 keeps the part of the frame that ran over. Both arrows use
    // the same value and so move in step, once a second.
    if (m_CarsorAnim > 1) m_CarsorAnim -= 1;
    for (auto* arrow : {RIGHT_ARROW, LEFT_ARROW})
        Ui("BC").SetSibilingLayerAnimeLabelPer(arrow, "logo_act", "loen_act", m_CarsorAnim);
}
// To the next icon; not to the one that a drag has left a little beside its place.
void SalonFormLecture::LeftButtonScrollInit() {
    const float x = m_Content->AnchoredPosition().x;
    // With icons 200 wide, for example, and x at -410, (-410 + 200 + 30) / 200 is -0.9, which
    // floor makes -1, so the goal is -200. Without the margin it would be -400, a move of only 10.
    m_MoveValue = ICON_WIDTH * std::floor((x + ICON_WIDTH + ARROW_MARGIN) / ICON_WIDTH);
    m_BtnScollUpdate = &SalonFormLecture::ButtonScrollUpdate;
    ButtonScrollUpdate();
}
void SalonFormLecture::RightButtonScrollInit() {
    const float x = m_Content->AnchoredPosition().x;
    m_MoveValue = ICON_WIDTH *
                  std::max(std::ceil((x - ICON_WIDTH - ARROW_MARGIN) / ICON_WIDTH), -static_cast<float>(PresentNum()));
    m_BtnScollUpdate = &SalonFormLecture::ButtonScrollUpdate;
    ButtonScrollUpdate();
}
void SalonFormLecture::ButtonScrollUpdate() {
    // The lower bound goes first and 0 last. With 8 presents the goal stays between -5 icon widths
    // and 0; with 2 the lower bound would be one width to the right, and the outer min brings it
    // back to 0.
    m_MoveValue = std::min(std::max(m_MoveValue, ICON_WIDTH * (3 - static_cast<float>(PresentNum()))), 0.0f);
    const Vec2 now = m_Content->AnchoredPosition();
    const float step = GameUpdate::GetFrameSec() * ICON_WIDTH * SalonDefine::SCROLL_RATIO, way = m_MoveValue - now.x;
    // SCROLL_RATIO is the speed in icon widths per second. A last step that would reach or pass
    // the goal lands exactly on it, so the check below ends the movement instead of letting it
    // swing back and forth.
    const float x = std::abs(way) <= step ? m_MoveValue : now.x + (way < 0 ? -step : step);
    m_Content->SetAnchoredPosition({x, now.y});
    if (IsNearly(x, m_MoveValue)) m_BtnScollUpdate = nullptr;
}
