#include "features/guild/search/GuildJoin.h"

#include "data/messages/GameMessage.h"
#include "features/guild/GuildScreen.h"
#include "ui/Ask.h"
#include "ui/GameUiContDialog.h"

using Btn = eUiBtnType_;
namespace {
constexpr const char* HEADER = "img_c_win_hd_03";
}

void GuildJoin::Ask(GuildScreen* screen, const GuildJoin& join, bool asks) {
    GuildData& guild = *screen->GetGuildData();
    if (guild.guildMoveLockFlg == 1 && !join.newcomer)
        return Tell(ComMes(common_GuildErrorMoveLockSecession_ScoutArena));
    const bool leaves = guild.Self().postType == GuildData::ePostType::BOSS && guild.Self().memberNum > 1;
    if (!leaves && !asks) return EnterMessage(screen, join);
    if (leaves && !asks && join.message)
        return ::Ask(
            [](auto& dialog) {
                dialog.SetDispDialogButton2(eDialogSize::SIZE_M, ComMes(common_GuildBossJoinAplication),
                                            UiMes(ui_Leave), UiMes(ui_Cancel), {}, HEADER);
            },
            screen,
            [=](eUiBtnType answer) {
                if (answer == Btn::Btn01) EnterMessage(screen, join);
            });
    ::Ask({.size = leaves ? eDialogSize::SIZE_M : eDialogSize::SIZE_S,
           .text = leaves ? ComMes(common_GuildBossJoinAplication) : ComMes(common_JoinConfirm, {join.guildName}),
           .header = HEADER},
          screen, [=](eUiBtnType answer) {
              if (answer == Btn::Yes) EnterMessage(screen, join);
          });
    if (join.newcomer) GameUiDialogMain::Instance()->SetDispDialogScrButton();
}

void GuildJoin::Cancel(GuildScreen* screen, int64_t applyId, std::function<void(bool refused)> ended) {
    GuildRequest<NetGuildApplyGuildCancel>({applyId}, Late(screen, [=](auto* reply, int32_t code) {
                                               if (code == eRefusal::OTHER_GUILD) return GuildScreen::ReloadGuild();
                                               std::erase_if(screen->GetGuildData()->acceptList,
                                                             [=](auto& one) { return one.acceptId == applyId; });
                                               ended(!reply);
                                           }));
}

void GuildJoin::EnterMessage(GuildScreen* screen, const GuildJoin& join) {
    if (!join.message) return Send(screen, join, "");
    const bool waits = screen->GetGuildData()->applyAggregationFlg == 1;
    ::Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogInput2(ComMes(common_GuildApplyMessage004),
                                       ComMes(waits ? common_GuildApplyMessage008 : common_GuildApplyMessage003));
            GameUiContDialog::SetInputDialogText(ComKeyboard::eHeaderType::INPUT_APPRO,
                                                 ComMes(common_InputDialogComment009),
                                                 ComMes(common_InputDialogExp009));
        },
        screen,
        [=](eUiBtnType answer) {
            if (answer == Btn::Yes) Send(screen, join, GameUiDialogMain::Instance()->GetInputString());
        });
}

void GuildJoin::Send(GuildScreen* screen, const GuildJoin& join, const std::string& message) {
    const auto answered = [=](const NetGuildApplyGuild::DecodeData& reply) {
        const bool joined = reply.autoJoinFlg == 1;
        if (!joined) {
            GuildData& guild = *screen->GetGuildData();
            guild.acceptList.push_back({static_cast<int32_t>(reply.applyId), join.guildId});
            guild.applyAggregationFlg = 0;
            if (join.applied) join.applied(reply);
        }
        ::Ask({.text = joined ? ComMes(common_GuildAutoJoin, {join.guildName}) : ComMes(common_GuildJoinApplicationEnd),
               .buttons = eAsk::OK,
               .header = HEADER},
              screen, [joined] {
                  if (joined) GuildScreen::ReloadChangedGuild();
              });
        GameUiDialogMain::Instance()->SetDispDialogScrButton();
    };
    screen->AskGuild<NetGuildApplyGuild>({join.guildId, message}, answered, [=](int32_t) { join.refused(); });
}
