#pragma once
#include "features/dispatch/DispatchAreas.h"
#include "features/dispatch/DispatchResults.h"
#include "features/dispatch/DispatchStack.h"
#include "features/dispatch/DispatchStores.h"
#include "framework/util/OfPlayer.h"
#include "game/BackKey.h"
#include "ui/Ask.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/WholeScreen.h"

// The area dispatch over the home scene's town: the player sends parties to the stores of its areas, and they come back
// with rewards or a trouble. Whatever lies above it (a window, a question, a request) has the input.
class DispatchMenu : public WholeScreen {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContRelease() override;

    // For the choice of members: which cards cannot go (bits of CardListLayoutFormTypes::eLimitType), and whether one
    // can join those chosen.
    static int32_t CallbackDispatchCharaSelectBefore(int64_t dbId);
    static bool OnSelectUnit(const std::vector<int64_t>& selected, int64_t dbId);

protected:
    void Shown() override;
    void Cont() override;

private:
    using Step = DispatchStack::eDispatchStep_;
    using Act = DispatchStores::eAct;

    void Reload(std::function<void()> then);
    void ToAreas();
    void ToStores(int32_t area);
    void Choose(int32_t area);
    void Explain();
    void Back();
    void LeaveTown();
    void EndEvent();
    bool IsMoving() const;

    void Do(Act act);
    void RankUp(AreaInvestmentForm& window, int64_t cost);
    void ChooseMembers();

    void AskToGo();  // without a choice, in the tutorial
    void Go(bool ticket);
    void Gone(int32_t area, int32_t store);
    void AskForReturn();
    void AskToPay(int32_t price);
    void CallBack(DispatchReturnForm::eKind kind, int32_t price);
    void SendReturn(DispatchReturnForm::eKind kind, int32_t price);
    void ReturnRefused(int32_t code);
    void AskToCancel();

    void StartResult(int32_t area);
    void AskResult(int32_t area);
    void EndTrouble(int32_t area);
    void Fight(int32_t area);
    template <class Reply>
    void TakeResult(const Reply& reply, const DispatchTown::Party& party, bool lost);

    Ptr<DispatchRes> m_DispatchRes;
    Ptr<DispatchAreas> m_Areas;
    Ptr<DispatchStores> m_Stores;
    std::vector<int32_t> m_Due;  // areas whose results are shown one after the other
    bool m_PartyLeaves = false;
    HeaderBack m_HeaderBack;
    BackKey m_BackKey;
    HeaderAndBarOff m_BarsOff;
};
