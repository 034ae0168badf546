#pragma once
#include "features/gacha/GachaLineup.h"
#include "framework/screen/MenuStackBase.h"

// The lottery: asks for its lineups, and opens the lobby with them.
class MenuGachaStack : public MenuStackBase {
public:
    explicit MenuGachaStack(Ptr<MenuGacha2Types::sPrevArgData> gachaPrev) : m_GachaPrevArg(std::move(gachaPrev)) {}
    void ComInsert() override;
    void MenuInsert() override;

private:
    const Ptr<MenuGacha2Types::sPrevArgData> m_GachaPrevArg;
    std::shared_ptr<MenuGacha2Types::sGachaData> m_GachaData;
};
