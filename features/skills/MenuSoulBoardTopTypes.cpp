#include "features/skills/MenuSoulBoardTopTypes.h"

#include <algorithm>

#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/player/OwnerRaidCorps.h"
#include "data/player/OwnerTown.h"
#include "features/skills/SkillLearnWindow.h"
#include "framework/screen/MenuMan.h"

int32_t MenuSoulBoardTopTypes::CallbackUnitSelectFilter(int64_t dbid) {
    const auto fights = [dbid](auto&... corps) { return (corps.CheckCharacterCoop(dbid) || ...); };
    const auto learns = MenuMan::FindStackType<SkillLearnWindowMenuStack>();  // the chat leads elsewhere over it
    if (dbid < 0 || (learns && learns->m_CardDataDbID == dbid) ||
        fights(GameUser::Corps(), GameUser::ArenaCorps(), GameUser::GvGCorps(), GameUser::RaidCorps(),
               GameUser::PvpCorps(), GameUser::TowerCorps(), GameUser::Town()) ||
        CharacterUtils::IsHaveSupportChara(dbid) || CharacterUtils::IsSetSupportDeck(dbid) ||
        std::ranges::count(GameUser::m_FavoriteCharaList, dbid) > 0 || dbid == GameUser::m_UserAvaterId ||
        dbid == GameUser::m_UserReserveId)
        return 1;
    const auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(dbid);
    return card && card->POwnerChara()->FavoriteFlag() > 0;
}
