#pragma once
#include "framework/screen/GameUpdateTypes.h"
#include "framework/screen/UiButtonTypes.h"
#include "ui/home/HomeBar.h"

class GameUiObject;
class HdRootLayoutForm;
class HdRootLayoutRes;

struct HomeResourceTypes {
    // The screen that the header names.
    ENUM(eModeType, NONE, STRENG, EQUIP, AWAKE, STRENGTH_UNIT_SELECT, UNIT_SELECT, TRAVEL, GACHA, MISSION, ORG, SHOP,
         PRESENT, QUEST_TOP, QUEST, ARENA, GUILD, SALON, LIST, HELPER_SELECT, OPTION, FRIEND, GVG_ORG, GVG_TOP,
         ABILITY_CREATE, ORG_UNIT_SELECT, STRENGTH_MATERIAL_SELECT, EQUIP_SELECT, EVENT, SELECTION, NOTE, UNIT_TOP,
         TOTU_MATERIAL_SELECT, SELL_SELECT, TRAVEL_CORP, BEGINNER_MISSION, UNIT_STATUS, PLAYER_STATUS, FRIEND_STATUS,
         RAID, ASSAULT, MAP, RAID_ORG, EQUIP_STRENG, BOSS_CHANGE, SCRATCH, BATTING, LEGION_SELECT,
         LEGION_LEADER_PROFILE, LEGION, LEGION_RANKING, LEGION_PTPAY, LEGION_COLLECTION, LEGION_TASK, HIGH_LEVEL,
         CLEAR_ORG, PVP_TOP, PVP_RANKING, SKILL_LEARN, SHRINE, CIRCLING, LEVELUP, SUPPORT_SELECTION, TOWER, TOWER_ORG,
         CROPRO, SCOUT_ARENA, EDIT_FAVORITE);
    static_assert(eModeType::EDIT_FAVORITE == 66);
};

// What the header is to whoever has it: its names, the newest last, and what the home and shop buttons do.
struct HeaderUse : HomeResourceTypes {
    using Action = std::function<void()>;
    std::vector<eModeType> m_NowType;
    Action PushBackHomeEvent, PushShopPlusUniqueEvent;
};

// The header over the home scene's screens, shared by their stacks: MenuCreate<HomeResource>(MenuType::HEADER). Each
// screen names itself with SetSubLayoutMode, and sets what the back button does. A feature built later may do it before
// the header's form is there; it then begins with that.
class HomeResource : public HomeBar, public HeaderUse {
public:
    HomeResource();
    ~HomeResource() override;
    static HomeResource* Instance() { return m_Instance; }

    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void RestartMenu() override;
    void ReleaseLayout();

    static bool IsExist();  // with its layouts
    bool Is_Ready() const override;
    eModeType NowType() const { return m_NowType.empty() ? eModeType::NONE : m_NowType.back(); }
    eModeType PrevType() const { return m_NowType.size() < 2 ? eModeType::NONE : m_NowType[m_NowType.size() - 2]; }
    int32_t TypeListCount() const { return static_cast<int32_t>(m_NowType.size()); }
    bool IsSubLayout() const { return m_IsSubLayout; }
    bool IsMoveBackBtn() const;
    int32_t GetSibling() const;

    void SetSubLayoutMode(eModeType type, bool no_anim = false);
    void SetPrevSubLayoutMode(bool no_anim = false);
    void SetUse(HeaderUse use);
    void ClearSubLayoutTypeList() { m_NowType.clear(); }
    void ChangeLayout(bool to_sub_layout);
    void SetInOutAnime(bool is_in);
    void SetInOutAnimReq(const std::string& label_start, const std::string& label_end, bool loop);
    void CompleteTransition();

    void SetButtonActive(bool enable, eUiBtnType target_btn = eUiBtnType::None);
    void SetBtnEnable(bool enable);
    void SetBackBtnEnable(bool enable);
    void SetBtnForceEnableTouch(bool enable);
    void SetPrevAction(Action act) { PushBackEvent = std::move(act); }
    void BackHomeEvent();
    void ActPrevBotton();

    void SetArrowLayout(bool is_open);
    void SetCanvas(GameUpdateTypes::eCanvasType type);
    void SetCanvasLast(GameUpdateTypes::eCanvasType type);
    void SetDaimon(int32_t id);

    void UpdateHomeList(Action task = {});
    void UpdateCDataNum(Action task = {});

    Action PushBackEvent, PushInfoEvent, CloseMiniShopLayoutEvent, OpenUnitStatusLayoutEvent;

private:
    void ShowOrHide() override;
    void ShowType();
    GameUiObject* Layout(int32_t which) const;  // HdRootLayoutRes::eRootLayout
    void ForLayouts(const std::function<void(GameUiObject&)>& act) const;

    static constexpr size_t HISTORY_MAX = 10000;
    static inline Ref<HomeResource> m_Instance;
    Ptr<HdRootLayoutRes> m_HomeResourceLayout;
    Ptr<HdRootLayoutForm> m_HomeResourceLayoutForm;
    HeaderAndBarHidden m_ChatHidden{HeaderAndBarHidden::CHAT};  // while the buttons are grey
    bool m_IsSubLayout = false, m_IsOpenArrow = false;
};
