#pragma once
#include "features/cropro/CroproConfig.h"
#include "presentation/RewardCard.h"
#include "ui/UiScrollList.h"

class Texture;
using CroproPictures = std::map<std::string, std::shared_ptr<Texture>>;  // by file name

// A campaign in the list of all.
class CroproTopBannerCell : public UiScrollList::CellBase {
public:
    void Create(const ScrollValue& option) override;
    Vec2 GetSize() override { return {816, 200}; }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClickEvent) override;  // with the campaign's id
    // The same on the head of its page.
    static void ShowBanner(GameUiObject& banner, const CroproConfig::Campaign& campaign, const std::string& picture,
                           const CroproPictures& pictures);

private:
    const CroproPictures* m_ImageCache = nullptr;
    int32_t m_CampaignId = 0;
};

// A mission in the other game, with its reward here.
class CroproRequestMissionCell : public UiScrollList::CellBase {
public:
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    RewardCard m_Card;
    bool m_HasCard = false;
};

// A mission in this game; while it is open, a button leads to where it is played.
class CroproResponseMissionCell : public UiScrollList::CellBase {
public:
    struct Row {
        const CroproConfig::ResponseMission* mission;
        bool registed, ended;
    };
    static constexpr int32_t NOT_OPEN = -10;  // in place of a destination's id
    void Create(const ScrollValue& option) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void SetClickEvent(ClickEvent onClickEvent) override;  // with the mission
    static int32_t TransitionId(const CroproConfig::ResponseMission& mission);

private:
    Row m_Row{};
};
