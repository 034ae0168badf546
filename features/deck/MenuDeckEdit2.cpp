#include "features/deck/MenuDeckEdit2.h"

#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"

int32_t MenuDeckEdit2::CallbackUnitSelectFilter(int64_t dbid) {
    if (dbid < 0) return 1;
    auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(dbid);
    auto* master = card ? card->POwnerChara()->GetMasterParam() : nullptr;
    return master && master->GetParam(ParamChara::CARD_TYPE) != 0;
}
