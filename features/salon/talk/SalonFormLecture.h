#pragma once
#include <array>

#include "assets/CriFiles.h"
#include "assets/SoundTypes.h"
#include "features/salon/data/SalonBaseInfo.h"
#include "features/salon/data/SalonHostessInfo.h"
#include "features/salon/data/SalonIntimacyMeter.h"
#include "features/salon/framework/SalonFwBase.h"
#include "features/salon/talk/SalonTalkRules.h"
#include "framework/util/NewShape.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"

class AdvScreenColor;
class CardItemLayout;
class EffectObject;
class ImageBase;
class RawImageEx;
class SalonMenuStackBase;
class SalonPresentInfo;
class ScrollArea;

// The talk with a hostess: she greets the player, asks questions against a count-down while drinks may be ordered, may
// be given a present, and at the end the server says what it was worth.
//
// The present state is the step in m_Update. Beside it small machines of their own run, each in a field that is empty
// while it rests. What needs the server is a flag that SalonMenuLecture serves and clears.
class SalonFormLecture : public SalonFwFormBase {
public:
    using Step = bool (SalonFormLecture::*)();    // false: the talk is over
    using Action = void (SalonFormLecture::*)();  // of a machine beside it
    ENUM(eBTN, ORDER_0 = 10, ORDER_1, ORDER_2, NML_SEL_1 = 17, NML_SEL_2, NML_SEL_3, TALK, RETIRE = 22, PRE_R_AROW,
         PRE_L_AROW, PRE_CANCEL, NUM);
    ENUM(eTEXT, ITEM_NAME, ITEM_NUM, NUM, INFO_RANK = 1, INFO_NAME, TALK_NAME, TALK_MESSAGE, ORDER_TITLE, BONUS = 9);
    ENUM(eMESSAGE_FRAME, HOSTESS, PLAYER, NUM);
    // What a line makes the hostess do. OLD: its face is an id that stands for both.
    ENUM(eMotionType, OLD = -2, _NON = 0, _00_wait, _01_wait_02, _10_joy, _11_joy_02, _12_joy_03, _20_srw, _21_srw_02,
         _22_srw_03, _hide, _fade, _01_wait_02_chk = 99, NUM);
    // A line that waits until it can be shown.
    struct ReserveText {
        std::string m_Name;
        int32_t m_Skin = 0, m_Motion = 0;
        std::string m_Text;
        int32_t m_Voice = -1;
        Step m_Func = nullptr;
        int32_t m_Effect = -1;
    };
    using Loader = Ptr<SalonFwResBase>;
    using Loaders = std::vector<Loader>;

    // The numbers of a table, and how many rows it has.
    static int32_t SetParamInt(const BinaryDownloadFile& file, std::vector<int32_t>& table);
    // The texts of a table: a line each, below two lines of head.
    static void SetParamString(const StringDownloadFile& file, std::vector<std::string>& table);

    SalonFormLecture();
    ~SalonFormLecture() override;
    Ptr<SalonFormLecture> Setup(Loader upres, Loader tsres, Loaders preres, Loaders order, Ptr<SalonHostessInfo> info);
    bool IsEnd() const { return m_Mode == MODE::IDLE; }
    void Destroy() override;

    // --- For the menu
    PROPERTY(bool, NetConnect, m_NetConnect)
    PROPERTY(bool, NetOrder, m_NetOrder)
    PROPERTY(bool, NetPresent, m_NetPresent)
    PROPERTY(int32_t, CreateBoost, m_CreateBoost)
    const std::vector<Ptr<GameUiObject>>& BoostList() const { return m_BoostList; }
    const std::vector<SalonHostessSelectData>& UseSelectDataList() const { return m_UseSelectDataList; }
    float MoodResult() const;  // 0 below her threshold
    int32_t OrderSelectNo() const;
    int32_t PresentSelectId() const;

private:
    // --- The talk's frame: SalonFormLecture.cpp
    void JobExec();
    bool MainUpdate();
    static bool InTutorial();  // the salon's own
    void Run(Action SalonFormLecture::*machine);
    bool Next(Step step) {
        m_Update = step;
        return true;
    }
    GameUiObject& Ui(const std::string& layout) const;  // one of the six
    void PlayIn(const std::string& layout, const std::string& view, const char* from, const char* to,
                bool loop = false);
    void SeSys(eSeSys sound) const;
    // The back key's: one for the talk, one for the present window above it. None takes it away.
    BackKey m_BackKey, m_PresentBackKey;
    HeaderBack m_HeaderBack;
    void TalkPanel(bool in);
    void NextIconEnable(bool show);
    void NextIconLoop();
    void SetTouchArea(bool on);
    void SetMessageFrame(int32_t type);
    void SetReserveText(std::string name, int32_t skin, int32_t motion, const std::string& text, int32_t voice,
                        Step nextFunc, int32_t effect = -1);
    void SetTextData();
    void SetTalkMessage(const std::string& mainText, int32_t voice, const std::string& talkName, int32_t effect);
    std::string ChangeTextCode(const std::string& orgText);
    void CallbackTalkNext();
    void CallbackBtnDown(int32_t type);
    void CallbackBtnDrag(UiButtonAnimeBase* sender, int32_t type);
    void CallbackBtnAnimEnd(int32_t type);
    void RetireButtonEnable(bool enable, bool draw);
    void LectureSelBtnEnable(bool enable);
    void BgChangeBefore();
    void BgChangeAfter();
    bool UpdateFadeInit();
    bool UpdateFadeWait();
    bool UpdateChangeBgWait();
    void UpdateHostessFadeOut();
    void UpdateHostessFadeIn();
    void UpdateScreenFadeInit();
    void UpdateScreenFadeOut();
    void UpdateScreenFadeWait();
    void UpdateScreenFadeIn();
    void UpdateScreenFadeEnd();
    bool FadeHostess(float target);
    void UpdateHostessFadeOutCommand();
    void UpdateHostessFadeInCommand();
    bool UpdateInterludeInit(Step func, Action sub);
    bool UpdateInterludeWait1();
    bool UpdateInterludeWait2();
    bool GoEndTalk();
    void TalkEndClose();
    bool FadeOutWait();
    bool UpdateNetConnect();
    bool UpdateNetWait();

    // --- Before it and after it: SalonLectureSetup.cpp
    bool IsInit();
    void Tarminate();
    void InitButtons();
    void InitMood();
    void InitTouchArea();
    void InitPresentIcons();
    bool UpdateTalkDataLoad();
    bool UpdateTalkInit();
    void UpdateOrderResourceLoadInit();
    void UpdateTalkResourceLoadWait();
    void UpdateOrderResourceLoadWait();
    void UpdateSelectResourceLoadWait();
    void ChooseQuestions();
    void UpdateTalkSpResourceLoadWait();
    void UpdateTalkBeforeResourceLoadWait();
    void UpdateCallNameResourceLoadWait();
    void UpdateVoiceLoadWait();

    // --- Fixed talks and leaving: SalonLectureTalks.cpp
    using FixedLine = SalonHostessReaction SalonHostessTalkData::*;
    const SalonHostessReaction* FindFixed(FixedLine line) const;  // at her present rank
    void SayResult(FixedLine line, const std::string& missing);
    bool SayLast(FixedLine line, const std::string& missing, Step wait);
    std::string NoTalk(const char* what) const;
    // What is to be said next, a line a tap.
    template <class T, class F>
    void QueueLines(const std::vector<T>& lines, F fits) {
        m_SpTalkList.clear();
        for (auto& line : lines)
            if (fits(line)) m_SpTalkList.push_back(line.m_Talk);
    }
    bool SayNext(Step wait, bool graded = false);  // false: the queue is empty
    bool WaitForTap();
    bool UpdateDesignateTalk();
    bool UpdateDesignateTalkWait();
    bool UpdateFirstDesignateTalkInit();
    bool UpdateFirstDesignateTalkMain();
    bool UpdateFirstDesignateTalkWait();
    bool StartSpTalk();
    bool UpdateSpTalkInit();
    bool UpdateSpTalkMain();
    bool UpdateSpTalkWait();
    void SetEndFace();
    bool UpdateEndTalkInit();
    bool UpdateEndTalkWait();
    bool UpdateRetire();
    bool UpdateRetireTalkInit();
    bool UpdateRetireTalkWait();
    void BtnCallbackClose();
    void CallbackBackButton_Retire();
    void UpdateWindowOpenWait();
    void UpdateMidStream() {}
    void MidStreamAnswered(eUiBtnType answer);
    void UpdateMidStreamQuestUnlockChk();
    void UpdateMidStreamSupportItemChk();
    void UpdateMidStreamSupportItemWait();

    // --- What it was worth: SalonLectureResult.cpp
    bool UpdateResultIntimacy();
    bool UpdateIntimacyUpTalkInit();
    bool UpdateIntimacyUpInit();
    bool IntimacyMoveWait();
    bool UpdateIntimacyUpTalkWait();
    bool UpdateIntimacyNoUpTalkInit();
    bool UpdateIntimacyNoUpTalkWait();
    bool UpdateLevelUpInit();
    bool UpdateLevelUpStartWait();
    bool UpdateLevelUpWait();
    bool UpdateResultMain();
    void UpdateIntimacyMeter();
    bool UpdateRankUpInit();  // her new rank is shown over the talk, then comes a special talk
    bool UpdateRankUpWait();
    bool SetIntimacyMeter();  // true: she stands beyond the top
    void ShowIntimacy();
    bool QuestUnlockCheck() const;
    bool TakeQuestUnlock();
    bool QuestUnlockWindowInit();
    bool UnlockQuestWindowWait() { return true; }
    void UnlockQuestWindowRead();
    bool UpdateSupportTalkInit();
    bool UpdateSupportItemListCreateInit();
    bool UpdateSupportItemIconCreateWait();
    bool UpdateSupportItemListPanelCreateWait();
    bool UpdateGetSupportItemWindowWait();
    void InitSupportItemFrame(GameUiObject& panel, CardItemLayout& layout, size_t i);
    UiMenuBase* GetCwinMenuBase();

    // --- Questions and mood: SalonLectureSelect.cpp
    SalonHostessSelectData& Question() { return m_UseSelectDataList.back(); }  // the last one asked
    void StartSelectTalkInit();
    bool StartSelectBeforeTalk();
    bool UpdateSelectBeforeTalkInit();
    bool SayBeforeChoice(Step wait);
    bool UpdateSelectBeforeTalkMain();
    bool UpdateSelectBeforeTalkWait();
    bool UpdateSelectInit();
    bool UpdateSelectBeforeWait();
    bool UpdateFirstSelectIn();
    bool UpdateSelectWait();
    bool WaitTimeoverAnim();
    bool StartSelectAfterTalk();
    bool UpdateSelectAfterTalkInit();
    bool UpdateSelectAfterTalkMain();
    bool UpdateSelectAfterTalkWait();
    bool UpdateAfterTalkEndCheck();
    bool IsMoodSettled();
    void CloseTalkSelect();
    void TimeEnable(bool show);
    void TimeCount();
    void ChangeTimeTexture();
    void CountEnable(int32_t count);
    void ShowTimeOver();
    void OnSelectResultEffect();
    void UpdateSelectResultAddMoodInit();
    void UpdateSelectAddMoodEffectWait();
    void UpdateSelectAddMoodValueWait();
    void AddMoodPoint(float point, float bonus);
    void MoodEnable(bool show, bool animated);
    void UpdateMoodMeter();
    void CreateMoodBar() { UpdateMoodMeter(); }
    void GaugeEffect(bool& shown, bool show, const std::string& effect, const std::string& loop);

    // --- Drinks: SalonLectureOrder.cpp
    void SelectOrder(int32_t menuNo);
    void LectureOrderBtnEnable(bool enable);
    void OrderEnable(bool show);
    void SetOrderButtonEnable(size_t menu, bool enable);
    void CloseOrderMenu();
    void UpdateOrderMenuInit();
    void UpdateOrderSelect();
    void UpdateOrderNetWait();
    void UpdateOrderMoneyDown();
    void SetOrderResult(const SalonOrderData& order);
    void OrderEffect(const SalonOrderData& order);
    void ShowMoney();

    // --- Presents: SalonLecturePresent.cpp
    bool ChkPresentChance() const;
    bool UpdatePresentTalkDataLoadInit();
    bool UpdatePresentTalkDataLoadWait();
    void UpdatePresentBeforeTalkResourceLoadInit();
    void UpdatePresentBeforeTalkResourceLoadWait();
    void UpdatePresentSelectResourceLoadWait();
    bool UpdatePresentBeforeTalkInit();
    bool UpdatePresentBeforeTalkMain();
    bool UpdatePresentBeforeTalkWait();
    bool UpdatePresentInit();
    bool UpdatePresentChanceAnimWait();
    bool UpdatePresentUiOpenInit();
    bool UpdatePresentInitWait();
    bool UpdatePresentMain();
    bool UpdatePresentSelect();
    bool StartPresentAfterTalk();
    bool UpdatePresentAfterTalkInit();
    bool UpdatePresentAfterTalkMain();
    bool UpdatePresentAfterTalkWait();
    bool UpdatePresentAfterTalkEndCheck();
    size_t PresentNum() const;
    void PresentUiOpen();
    void PresentUiClose();
    void PresentClose();
    void PresentIconAnime(const char* from, const char* to);
    void CallbackBackButton_Present();
    void CallbackPresentBtnAnimEnd(int32_t icon);
    void PresentLeftCursorEnable(bool show);
    void PresentRightCursorEnable(bool show);
    void PresentScroll();
    void LeftButtonScrollInit();
    void RightButtonScrollInit();
    void ButtonScrollUpdate();

    // --- The hostess: SalonLectureMotion.cpp
    std::string SetSpineMotion(int32_t skin, int32_t motion, const std::string& talkText);
    std::string SetSpineMotionOld(int32_t reactionId, const std::string& talkText);
    void ChkMotionTag(const std::string& txt, int32_t face);
    void HideHostess();
    void ShowHostess();
    void FadeScreen(float seconds, float wait);
    bool UpdateRetWaitMotion();
    void SetTextTouchArea();
    void CallbackHostessTouch();  // she asks the questions again

    SalonBaseInfo::ResList m_LecResList;
    std::vector<int32_t> m_TouchLogList;  // where she was touched
    Ptr<SalonMenuStackBase> m_RankUp;
    Step m_Update = nullptr;
    Step m_RetUpdate = nullptr;  // after an intimacy move or a level-up
    Action m_UpdateRetire = nullptr;
    Action m_UpdateHostessHide = nullptr;
    Action m_UpdateScreenFade = nullptr;
    Action m_UpdateHostessFade = nullptr;
    Ptr<SalonHostessInfo> m_HostessInfo;
    NewShape m_NewShape{[this] {
        if (m_HostessInfo) m_HostessInfo->InitLectureSceneSpineTransform();
    }};
    Loader m_LvUpRes, m_ThresholdRes;
    Loaders m_OrderMenuResList;
    std::string m_TalkTextColor;
    int32_t m_OrderSelectNo = -1;
    Ptr<EffectObject> m_EffObj;
    Ref<ImageBase> m_TextTouchAreaImage;
    std::array<Ref<RawImageEx>, 3> m_CountImage;  // a digit alone; the ones and the tens
    int32_t m_SelectTime = 0;
    bool m_TimeStop = false;
    int32_t m_UserSelectNo = -1;
    std::vector<SalonOrderData> m_OrderDataList;
    std::vector<SalonHostessSelectData> m_SelectDataList, m_UseSelectDataList;
    std::vector<SalonHostessTalkData> m_TalkDataList;
    std::vector<SalonHostessTalkSpData> m_TalkSpDataList;
    std::vector<SalonHostessTalkBeforeData> m_TalkBeforeDataList;
    std::vector<SalonOrderData> m_CurrentOrderList;
    std::vector<SalonHostessReaction> m_SpTalkList;  // lines still to be said
    std::vector<SalonCallnameData> m_CallNameList;
    std::vector<SalonHostessPresentBeforeData> m_PresentTalkDataList;
    std::optional<SalonHostessPresentSelectData> m_PresentSelectData;
    bool m_NetConnect = false;
    std::optional<std::vector<NetZoveradClubHostessTalkSelect::sPepRewardList>> m_RewardList;
    bool m_NetOrder = false, m_NetPresent = false;

    Loaders m_PresentFrameList;
    Ref<ScrollArea> m_PresentScrRect;
    Action m_PresentDragUpdate = nullptr;  // a present has been chosen
    float m_CarsorAnim = 0;
    int32_t m_SelectPresentId = -1;
    float m_PrePanelStartX = 0, m_MoveValue = 0;
    Ref<CanvasRect> m_Content;
    Action m_BtnScollUpdate = nullptr;
    SalonPresentDataInfo m_SelectPresentInfo;
    bool m_IsPresentPhase = false;               // its window is open
    std::optional<int32_t> m_PresentChanceMood;  // the points of a present; none: those of the answer count

    Action m_UpdateOrder = nullptr;
    std::array<bool, SalonDefine::ORDER_MAX> m_OrderUseList{};
    int64_t m_UserMoneyValue = 0, m_MoneyTarget = 0;

    SalonMood m_Mood;
    float m_MoodThresholdPer = -1;
    bool m_MoodMax = false, m_MoodAchieve = false;
    Action m_UpdateMood = nullptr;
    float m_MoodEffectWaitTime = 0;
    Ptr<SalonIntimacyMeter> m_IntimacyMeter;
    SalonIntimacy m_Intimacy;
    Step m_StartSpTalk = nullptr;
    bool m_QuestUnlockWindowInit = false;

    Ptr<AdvScreenColor> m_ScrFil;
    int32_t m_ReserveEffect = -1;
    bool m_RetBtnOn = false;
    float m_WindowOpenWaitCount = 0;
    float m_CommandFadeTime = 0.5f, m_CommandFadeWaitTime = 1, m_HostessHideTime = 5;
    bool m_HostessHideWaitFlag = false;
    Action m_UpdateDataLoad = nullptr, m_UpdateVoiceLoad = nullptr, m_UpdatePresentTalkDataLoad = nullptr;
    SalonTalkFiles m_Files;
    CriFiles m_VoiceFiles;
    int32_t m_HideMotion = -1;

    std::vector<Ptr<CardItemLayout>> m_ItemLayoutList;
    std::vector<Ptr<GameUiObject>> m_SupportItemObjectList, m_BoostList;
    int32_t m_CreateBoost = 0;
    Ref<UiMenuBase> m_CWinMenuBase;

    ReserveText m_ReserveText;
    std::string m_WaitMotion;
    float m_WaitMotionSec = 0;
    Step m_InterludeAfterUpdate = nullptr;
    Action m_InterludeSubFunc = nullptr;
};
