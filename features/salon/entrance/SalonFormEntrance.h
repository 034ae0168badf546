#pragma once
#include "features/salon/entrance/SalonBanner.h"
#include "features/salon/entrance/SalonDoorModel.h"
#include "features/salon/entrance/SalonFormBg.h"
#include "features/salon/talk/SalonTalkRecords.h"
#include "framework/screen/UiButtonTypes.h"
#include "net/commands/ZoveradClub.h"

class CardItemLayout;
class SalonMenuBase;

// The salon's door. After a change of the guild's rank its owner tells of it and hands out the rewards; then the door
// keeper greets the player, who goes on to the hostesses or home. Here the player also comes back from a talk.
class SalonFormEntrance : public SalonFwFormBase {
public:
    ENUM(eTutoStep, BOY_FIRST, TUTO_STEP_1, BOY_SECOND, ENTRANCE_END, NUM);
    using eFlowerType = SalonFormBg::eFlowerType;
    using sGvgRankRewardList = NetZoveradClubGetZoveradClubInfo::sGvgRankRewardList;

    SalonFormEntrance() { JobAdd(&SalonFormEntrance::JobExec); }
    Ptr<SalonFormEntrance> Setup(SalonResList lecResList, SalonResList topResList, SalonMenuBase* salonMain);
    void Destroy() override;
    bool IsEnd() const { return m_Mode == MODE::IDLE; }
    bool IsTopScene() const { return m_Update == &SalonFormEntrance::UpdateTopScene; }
    bool IsTimeTableDisp() const { return m_IsTimeTableDisp; }  // the time table should open now
    bool IsZoveradOut() const { return m_ZoveradOut; }          // the player is leaving
    void SetDisabeFinish(bool disable) { m_DisableFinish = disable; }
    void Finish() override;  // the back key
    void ReStartInit();      // back from a talk
    void EndTimeTable();
    void UiOut();
    bool IsUiOut() const;
    void Release();
    bool Stands() override { return m_StartWait <= 0; }
    static int32_t CheckPlayCicket();  // how often the player can still designate somebody
    // Rewards of the same thing become one, in the order in which they first appear.
    static std::vector<sGvgRankRewardList> RewardPutTogether(const std::vector<sGvgRankRewardList>& rewards);

    Ptr<CardItemLayout> m_CardImage, m_PointImage;

private:
    using Step = void (SalonFormEntrance::*)();
    void JobExec();
    bool IsInit();
    bool MainUpdate();
    GameUiObject& Lec(const char* place) const { return SalonLayout(m_LecResList, place); }
    GameUiObject& Top(const char* place) const { return SalonLayout(m_TopResList, place); }
    void AddTalkArea();
    void SetTalkTouch(bool enable);
    void SetButtonCallbacks();
    void AddItemCards();
    void SetSpeaker(int32_t message);
    void SetNamePlate(bool talking);
    void ShowHomeBars();
    void BannerDisp(bool flg);
    void TopButtonEnable(bool flg);
    void InfoPanelDisp(bool flg);
    void SetUiEnable(bool flg);
    void UiIn();
    void TalkPanelIn();

    // --- The steps
    void UpdateSpineInitWait();
    void FadeInFunc();
    void UpdateFadeInWait();
    void UpdateFirstMessage();
    void UpdatSecondMessage() {}
    void UpdateRetFadeInWait();
    void UpdateRetryMessage() {}
    void UpdateDialogWait() {}
    void UpdateFadeOutWait();
    void UpdateTopScene() {}
    void TellGvGLocked();
    void InitZoveradOut();
    void InitFadeOut();
    void SetBoyText();

    // --- The owner (SalonFormEntranceOwner.cpp)
    void UpdateOwnerSpineInitWait();
    void UpdateOwnerMessageResourceLoadWait();
    void UpdateOwnerFadeIn();
    void UpdateOwnerMessage() {}
    void UpdateOwnerRewardInit();
    void OwnerRewardRead();
    void UpdateAddMoneyWait();
    void UpdateOwnerFadeOutInit();
    void UpdateOwnerFadeOutWait();
    void SetGVGRelation(eFlowerType type);

    // --- The tutorial
    static bool IsTutorial();
    void UpdateTutolialInit();
    void TutorialStep1_1();
    void TutorialStep1_2();

    void CallbackTalkNext();
    void CallbackBtnClick(eUiBtnType type);
    void CallbackBtnEndAnim(eUiBtnType type);

    SalonResList m_TopResList, m_LecResList;
    Ref<SalonMenuBase> m_SalonBase;
    Step m_Update = &SalonFormEntrance::UpdateSpineInitWait, m_UpdateTutorial = nullptr;
    int32_t m_StartWait = 30;
    SalonDoorModel m_SpineModData;
    Ref<RawImageEx> m_TextTouchAreaImage;
    std::vector<std::string> m_BoyMessageList;
    SalonBanner m_Banner;
    bool m_ZoveradOut = false, m_IsTimeTableDisp = false, m_IsTimeTableOn = false, m_IsBannerTouch = false,
         m_DisableFinish = false, m_UnlockGVG = false;
    int32_t m_TutoStep = eTutoStep::BOY_FIRST;

    SalonTalkFiles m_OwnerFiles;
    std::vector<SalonOwnerTalkData> m_OwnerTalkDataList;
    float m_AddMoneyWaitTimer = 0;
};
