/*
 * Queues one effect layout per entry of the salon's hostess list, in list order, for use inside
 * other layouts.
 */
#include "features/salon/framework/SalonMenuAsync.h"

#include "features/salon/SalonMenuBase.h"

void SalonMenuAsync::ResInsert() {
    for (size_t i = 0; i < SalonMenuBase::Info()->m_AllHostessList.size(); ++i)
        m_FuncItemResourceList.push_back(ResCreate<SalonFwResBase>()->Setup(
            "Layout/m_guild_club/sub_m_guild_club_eff_layout_root", SalonFwResBase::AnchorPosition::CENTER_CENTER,
            SalonFwResBase::eCanvasType::NONE));
}
