#include "features/guild/GuildRequests.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "features/home/HomeBottomButton.h"
#include "framework/screen/MenuMan.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiDialogMain.h"

using Row = GuildRefusal;

template <>
std::span<const Row> GuildRefusals<NetGuildApplyScout>() {
    static constexpr Row ROWS[] = {{-20917, 1288, 0, Row::REQUESTS},
                                   {-20915, 1286, 0, Row::REQUESTS},
                                   {-20914, 1284, 0, Row::ALL},
                                   {-20909, 1281},
                                   {-20908, 1279},
                                   {-20907, 1278},
                                   {-20906, 1275},
                                   {-20905, 1274},
                                   {-20904, 1271},
                                   {-20125, 1261}};
    return ROWS;
}
template <>
std::span<const Row> GuildRefusals<NetGuildAcceptScout>() {
    static constexpr Row ROWS[] = {{-20919, 1294},
                                   {-20918, 1262},
                                   {-20917, 1288, 1289, Row::REQUESTS},
                                   {-20914, 1284, 2307, Row::ALL},
                                   {-20909, 1281},
                                   {-20906, 1277},
                                   {-20903, 1270},
                                   {-20901, 1267},
                                   {-20509, 1262},
                                   {-20128, 1262},
                                   {-20125, 1261},
                                   {-20124, 1260}};
    return ROWS;
}
template <>
std::span<const Row> GuildRefusals<NetGuildAcceptGuild>() {
    static constexpr Row ROWS[] = {{-20919, 1294},
                                   {-20918, 2309},
                                   {-20917, 1288, 1289, Row::REQUESTS},
                                   {-20915, 1286, 562, Row::REQUESTS},
                                   {-20914, 1284, 0, Row::ALL},
                                   {-20909, 1280},
                                   {-20906, 1276},
                                   {-20903, 1270},
                                   {-20901, 1267},
                                   {-20509, 2307},
                                   {-20128, 1262},
                                   {-20125, 1261},
                                   {-20124, 1260}};
    return ROWS;
}

bool ShowGuildRefusal(std::span<const GuildRefusal> refusals, int32_t code) {
    auto row = std::ranges::find(refusals, code, &GuildRefusal::code);
    if (row == refusals.end()) return false;
    const bool elsewhere = row->elsewhere && SceneHome::GetNowScene() != SceneHome::SceneTab::SCENE_GUILD;
    GameUiDialogMain::Instance()->SetDispDialogOk(GameUiDialogMain::eDialogSize::SIZE_S,
                                                  GameMessage::GetComMes(elsewhere ? row->elsewhere : row->message));
    auto* bar = HomeBottomButton::Instance();
    if (!bar || row->rooms == Row::NONE) return true;
    using Room = HomeBottomButton::eChatType;
    if (row->rooms == Row::ALL) bar->ResetChat(Room::ALL_GUILD);
    bar->ResetChat(Room::SCOUT);
    bar->ResetChat(Room::SUBSCRIPTION);
    return true;
}

void GuildScoutComStack::ComInsert() {
    auto com = ComCreate<GuildRequestCom<NetGuildApplyScout>>();
    com->m_Param = m_Param;
    com->ComEndFunc = m_End;
    com->ComErrorFunc = [self = Ref<GuildScoutComStack>(this)](int32_t code, bool known) {
        if (self) self->Refused(code, known);
    };
}
void GuildScoutComStack::Refused(int32_t code, bool known) {
    if (!known) return;
    if (m_Error) m_Error(code);
    JobAdd([this] {
        if (GameUiDialogMain::Instance()->GetDialogCloseComp()) MenuMan::MenuStackPop(this);
    });
}

void GuildScoutApprovalComStack::ComInsert() {
    auto com = ComCreate<GuildRequestCom<NetGuildAcceptScout>>();
    com->m_Param = m_Param;
    com->ComEndFunc = [end = m_End](auto&) { end(true, -1); };
    com->ComErrorFunc = [end = m_End](int32_t code, bool) { end(false, code); };
}
void GuildJoinApprovalComStack::ComInsert() {
    auto com = ComCreate<GuildRequestCom<NetGuildAcceptGuild>>();
    com->m_Param = m_Param;
    com->ComEndFunc = [end = m_End](auto& reply) { end(reply, true, -1); };
    com->ComErrorFunc = [end = m_End](int32_t code, bool) { end({}, false, code); };
}
