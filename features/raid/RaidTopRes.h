#pragma once
#include <array>

#include "features/raid/RaidBossModels.h"
#include "ui/home/PartsRes.h"

class CardItemLayout;
class LatePicture;
class UiDLTexture;
class UiScrollList;
struct RaidEventList;

// The layouts of the raid's screen, with the event's pictures and the boss.
class RaidTopRes : public PartsRes {
public:
    ENUM(eUI, BG, EMBERS, TL, FR, CR, CR_CLOSE, BL, TR, SEARCH_ITEM, CALL_BOSS, NUM);
    static constexpr int32_t QUESTS = 3;
    RaidTopRes();
    void Setup(bool isClose) { m_isClose = isClose; }
    void ContLoad() override;
    bool IsResReady() override;
    void ContInit() override;
    void Destroy() override;
    void SetDispActive(bool shown);

    bool m_isClose = false;  // the event is over, and only what has been won can be looked at
    RaidBossModels m_Boss;
    Ref<UiScrollList> m_BossList;
    std::array<Ptr<GameUiObject>, QUESTS> m_Quests;
    std::array<Ptr<CardItemLayout>, QUESTS> m_QuestRewards;

private:
    void LoadPictures(const RaidEventList& event);
    std::vector<Ptr<LatePicture>> m_Pictures;
    Ptr<UiDLTexture> m_Background;
};
