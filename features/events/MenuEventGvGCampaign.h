#pragma once
#include "features/events/EventLayoutResBase.h"
#include "features/events/MenuEventBase.h"
#include "ui/home/HomeFormBase.h"

class UiNoticeLayout;

// The campaign for guild battles: what is collected in it, until when, and the ways to the guild, its missions and its
// shop.
class EventGvGCampaignLayoutRes : public EventLayoutResBase {
public:
    ENUM(eLayout, TR, TL, BC_GVG, CC, TC, BC_ITEM, NUM);
    EventGvGCampaignLayoutRes();
    void ContInit() override;
    CardItemLayout& Item() const { return Icon(0); }
};

class EventGvGCampaignLayoutForm : public HomeForm<EventGvGCampaignLayoutRes> {
public:
    using eLayout = EventGvGCampaignLayoutRes::eLayout;
    std::function<void(eLayout part, eUiBtnType type)> OnClick;

    void Setup(const MenuEventBase::Event_t& event, const BannerList* campaign) {
        m_Event = &event, m_Campaign = campaign;
    }
    void ContInitStart() override;
    void ContRelease() override;
    void SetActive(bool active) override;
    bool InitForm() const { return m_InitEnd; }

private:
    const MenuEventBase::Event_t* m_Event = nullptr;  // the menu's
    const BannerList* m_Campaign = nullptr;
    Ptr<UiNoticeLayout> m_UiNoticeLayout;
    bool m_InitEnd = false;
};

class MenuEventGvGCampaign : public MenuEventBase {
public:
    MenuEventGvGCampaign();
    ~MenuEventGvGCampaign() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;
    void AnimOut() override;

private:
    void OnButton(eUiBtnType type);
    void GoToStory(eUiBtnType answer);
    const BannerList* Campaign() const { return List().bannerList.empty() ? nullptr : &List().bannerList[0]; }
    Ptr<EventGvGCampaignLayoutRes> m_eventLayoutRes;
    Ptr<EventGvGCampaignLayoutForm> m_eventLayoutForm;
    bool m_Shown = false;
};
