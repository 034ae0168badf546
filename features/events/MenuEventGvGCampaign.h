#pragma once
#include <array>

#include "features/events/MenuEventBase.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class CardItemLayout;
class UiNoticeLayout;

// The campaign for guild battles: what is collected in it, until when, and the ways to the guild, its missions and its
// shop.
class EventGvGCampaignLayoutRes : public HomeResBase {
public:
    ENUM(eLayout, TR, TL, BC_GVG, CC, TC, BC_ITEM, NUM);
    void ContLoad() override;
    void Destroy() override;
    std::array<Ptr<GameUiObject>, eLayout::NUM> m_UiObject;
    Ptr<CardItemLayout> m_Item;
};

class EventGvGCampaignLayoutForm : public HomeForm<EventGvGCampaignLayoutRes> {
public:
    using eLayout = EventGvGCampaignLayoutRes::eLayout;
    void Setup(const MenuEventBase::Event_t& event, const BannerList* campaign) {
        m_Event = &event, m_Campaign = campaign;
    }
    void ContInitStart() override;
    void ContRelease() override;
    void SetActive(bool active) override;
    void PlayInOutAnim(bool in);
    bool InitForm() const { return m_InitEnd; }

private:
    void LoadPicture(eLayout layout, const std::string& file, const char* view);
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
