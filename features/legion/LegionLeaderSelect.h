#pragma once
#include "features/legion/LegionScreen.h"
#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "ui/home/HeaderAndBar.h"

using LegionSelectInfo = NetLegionGetLegionSelectInfo::LegionSelectInfoList;

// The leaders of the legions, for a player's first choice and for going to another one. A tap shows the leader.
class LegionLeaderSelectMenuStack : public MenuStackBase {
public:
    LegionLeaderSelectMenuStack(bool tutoFg, int32_t selectType) : m_TutoFg(tutoFg), m_SelectType(selectType) {}
    void MenuInsert() override;

private:
    const bool m_TutoFg;
    const int32_t m_SelectType;  // LegionMgr::eLegionSelectType
};

class LegionLeaderSelectRes : public LegionRes {
public:
    ENUM(eUiObj, BG, CC, SUB);  // SUB: the first legion's button, and then the others'
    static constexpr int32_t MAX_SUB_LAYOUT = 3;
    LegionLeaderSelectRes();
    void ContInit() override;
    GameUiObject& Leader(int32_t legion_id) const { return (*this)[static_cast<size_t>(eUiObj::SUB + legion_id - 1)]; }
    void SetLeaderTouch(bool on) const;
};

class LegionLeaderSelectMenu : public WholeScreen {
public:
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    bool m_TutoFg = false;
    int32_t m_SelectType = LegionMgr::eLegionSelectType::TUTO;

protected:
    void Shown() override;
    void Cont() override;

private:
    void Choose(int32_t legion_id);
    Ptr<LegionLeaderSelectRes> m_res;
    NetLegionGetLegionSelectInfo::DecodeData m_NetLegionSelectInfoData;
    BackKey m_BackKey;
    HeaderAndBarHidden m_ChatHidden{HeaderAndBarHidden::CHAT};
    bool m_Explaining = false;
};

// One leader with what he says about his legion. From here the player joins it; then the leader welcomes him.
class LegionLeaderProfileMenuStack : public MenuStackBase {
public:
    LegionLeaderProfileMenuStack(LegionSelectInfo legion, int32_t changeLimitDay, int32_t selectType)
        : legionInfo(legion), m_ChangeLimitTime(changeLimitDay), m_SelectType(selectType) {}
    void MenuInsert() override;

private:
    const LegionSelectInfo legionInfo;
    const int32_t m_ChangeLimitTime, m_SelectType;
};

class LegionLeaderProfileRes : public LegionRes {
public:
    ENUM(eUiObj, LAYOUT_BG, BL, FR, TR, PANEL, BR_BUTTON, BC);
    LegionLeaderProfileRes();
    void ContLoad() override;
    void ContInit() override;
    LegionSelectInfo legionInfo;
};

class LegionLeaderProfileMenu : public WholeScreen {
public:
    void ResInsert() override;
    void FormInsert() override;
    LegionSelectInfo selectLegionInfo;
    int32_t m_SelectType = LegionMgr::eLegionSelectType::TUTO, m_ChangeLimitTime = 0;

protected:
    void Shown() override;
    void Cont() override { m_Res->m_Leader.SpineMoveUpdate(); }

private:
    void OnClickButton(eUiBtnType type);
    void ShowConfirmWindow();
    void OnClickSecondDialog(eUiBtnType answer);
    void Join();
    void Joined(const NetLegionJoinLegion::DecodeData& reply);
    void BackToSelection();
    static int32_t Funds();

    Ptr<LegionLeaderProfileRes> m_Res;
    BackKey m_BackKey;
    HeaderBack m_HeaderBack;
    HeaderAndBarHidden m_ChatHidden{HeaderAndBarHidden::CHAT};
    bool m_FirstJoin = false;  // he has never belonged to this one
};
