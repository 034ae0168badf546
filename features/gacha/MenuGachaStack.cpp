#include "features/gacha/MenuGachaStack.h"

#include "engine/base/Late.h"
#include "features/gacha/GachaComs.h"
#include "features/gacha/MenuGacha2.h"
#include "scenes/GameSceneBase.h"
#include "ui/home/HeaderAndBar.h"

void MenuGachaStack::ComInsert() {
    ComCreate<GachaTopCom>()->ComEndFunc = Late(this, [this](const GachaTopCom::Reply& reply) {
        m_GachaData = std::make_shared<MenuGacha2Types::sGachaData>(reply.gachaList);
    });
}

void MenuGachaStack::MenuInsert() {
    if (GameSceneBase::ChkErrorAccess() || !m_GachaData) return;
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::GACHA);
    auto lobby = MenuCreate<MenuGacha2>();
    lobby->m_GachaData = m_GachaData;
    lobby->m_PrevArgData = m_GachaPrevArg;
}
