#pragma once
#include "features/events/scratch/ScratchCard.h"
#include "ui/home/PartsRes.h"

// The layouts on which cards are scratched.
class EventScratchGameRes : public PartsRes {
public:
    // GRADE_1 to GRADE_9: how a card ends, by ScratchCard::GradeKey.
    ENUM(eUI, BG, ROOT, GRADE_1, GRADE_2, GRADE_3, GRADE_4, GRADE_9, INFO, CHANCE, NUM);
    EventScratchGameRes();
    void Setup(bool gold) { m_Gold = gold; }
    void ContLoad() override;
    void Destroy() override;
    GameUiObject& Grade(int32_t key) const;

    static constexpr size_t GOLD_BOX_NUM = 8, SILVER_BOX_NUM = 4;
    std::vector<Ptr<GameUiObject>> m_boxFoilObjectList;

private:
    bool m_Gold = false;
};
