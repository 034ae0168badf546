#pragma once
#include "features/ranking/RankingKinds.h"
#include "ui/home/PartsRes.h"

class UiScrollList;

// The layouts of the ranking screen, which all kinds have in common but for the boxes with the player's own figures.
class RankingRes : public PartsRes {
public:
    ENUM(ePart, BG, FR, CR, BC, TC, TR, TL);
    RankingRes();
    void SetKind(const RankingKind& kind) { m_Kind = &kind; }
    void ContLoad() override;
    void ContInit() override;
    void Destroy() override;
    UiScrollList* ScrollList() const { return m_UiScrollList; }

    Ptr<GameUiObject> m_Box, m_SecondBox;  // none: this kind has none

private:
    const RankingKind* m_Kind = nullptr;
    Ref<UiScrollList> m_UiScrollList;
};
