#pragma once
#include "features/gacha/GachaMoney.h"
#include "features/gacha/GachaTabs.h"
#include "features/gacha/MenuGachaPerformance.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/ScreenCover.h"

class GachaLayoutForm;
class GachaLimitTopForm;
class GachaNoahForm;
class GachaTicketUseBaseForm;
class GachaTopBaseLayoutRes;
class GachaTopForm;

// The lottery's lobby: lineups on a strip, below them what the selected one offers. It checks and confirms draws and
// hands them to the show; after each it is built anew on the same lineup.
class MenuGacha2 : public MenuHomeBase, public MenuGacha2Types, public MenuGachaPerformanceTypes {
public:
    // BUSY: a question, a window or a draw is open. Only IDLE takes touches.
    ENUM(JOB_MODE, NONE, LOAD, IDLE, BUSY, LEAVING);
    using Lineup = std::shared_ptr<sGachaList>;

    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void ContRelease() override;
    void SetActive(bool active) override;
    bool IsFinish() override;
    bool Stands() override { return m_Stands; }

    static int32_t Find(const GachaTabs::Lineups& listed, const sPrevArgData* wanted);  // its place; 0 without a match
    // The gauge's rise that a finished draw hands to the next lobby.
    static Ptr<sPrevArgData> Return(const sGachaList& lineup, const sGachaResultData* result);

    std::shared_ptr<sGachaData> m_GachaData;
    Ptr<sPrevArgData> m_PrevArgData;  // none: opened without a wish

    // A draw on its way from the button to the server: what was shown when the player touched it. It is dropped with
    // No.
    struct sDraw {
        Lineup lineup;
        int32_t draws = 1, cost = 0;
        int32_t ticketId = 0;                     // above 0: paid with as many tickets as draws
        int32_t totalScout = 0;                   // the gauge before it, and before those that followed it
        int32_t selectKind = 0, selectValue = 0;  // the chosen reward
        std::function<void()> chosen;             // goes on from its window, which is still open
        bool again = false;                       // asked for on the show's last page; No leads back there
        bool overflowAsked = false;
        bool IsSelectTicket() const;
        GachaMoney Money() const { return ticketId > 0 ? GachaMoney::Ticket(ticketId) : GachaMoney::Of(*lineup); }
        MenuGachaPerformanceStack::Keys Keys() const;
    };

private:
    void Opened();
    void GoBackHome();
    void Leave();
    void Idle();  // gives everything back
    void ShowLineup();
    void ShowPanels();
    bool ShowsBags() const { return m_GachaLimitTopForm && m_Shown->gachaKind == eGachaType::LIMIT; }
    template <class F>
    void ForPanels(F act);  // those of the draws, shown or not
    void SetTouch();
    void ReopenWith(Ptr<sPrevArgData> argument);
    static bool IsTutorialAt(int32_t step);  // the first draw's waits for this
    Lineup Selected() const { return m_Tabs->Selected(); }

    // Draws
    void GachaStart(Lineup lineup, int32_t draws, int32_t cost, int32_t ticketId);
    void CheckDraw();
    void OverflowAnswered(eUiBtnType answer);
    void ConfirmDraw();
    void DrawAnswered(eUiBtnType answer);
    void StartDraw();
    void SendDraw();
    void SetMenuPerformance(MenuGachaPerformance* menu);
    void HideLobby();
    void GachaPerformanceEnd(Result result, bool scout);
    void OnceAgain();
    void GageAnswered(eUiBtnType answer);
    void AskForShop(const GachaMoney& money, int32_t missing);
    void ShopAnswered(eUiBtnType answer);
    void ShowLaw(void (MenuGacha2::*after)());

    // More room for characters
    void CharacterCardMaxExtensionCom();
    void ExtensionAnswered(eUiBtnType answer);
    void Extended();
    void OnceMoreAnswered(eUiBtnType answer);

    // What else the buttons open
    void PushFrameBtn(eUiBtnType type);
    void PushItemInfo();
    void ChooseCard();
    void PushScoutButton();
    void PushPickUpInfo();
    void ScoutComEnd(const NetGachaGetScout::DecodeData& reply);
    void OnPushBoxReset();
    void BoxResetAnswered(eUiBtnType answer);
    void ResetBoxGachaAccessComEnd(const NetResetBoxGacha::DecodeData& reply);
    void PushGachaInfo(eGachaInfo info);

    JOB_MODE m_JobMode = JOB_MODE::NONE;
    std::optional<sDraw> m_Draw;
    Ref<MenuGachaPerformance> m_Performance;
    bool m_SendWhenCovered = false;
    Ptr<GachaTabs> m_Tabs;
    Lineup m_Shown;
    bool m_PanelsAway = false;  // another lineup was touched; the player may be back at the same one
    Ptr<GachaTopBaseLayoutRes> m_GachaLayoutRes;
    Ptr<GachaLayoutForm> m_GachaLayoutForm;
    Ptr<GachaTopForm> m_GachaTopForm;
    Ptr<GachaLimitTopForm> m_GachaLimitTopForm;  // none: no lucky bags
    std::vector<Ptr<GachaTicketUseBaseForm>> m_GachaTicketForm;
    Ptr<GachaNoahForm> m_GachaNoahForm;
    HeaderAndBarOff m_BarsOff;
    ScreenCover m_Cover;  // from the Yes to the show
    bool m_Active = true, m_Touch = true, m_Stands = false, m_LeavingVoicePlayFlg = true, m_GageCautionFlg = false;
};
