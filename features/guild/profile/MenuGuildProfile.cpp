#include "features/guild/profile/MenuGuildProfile.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameNgWord.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "features/guild/GuildLayoutRes.h"
#include "features/guild/profile/MenuGuildEmblemChange.h"
#include "features/guild/search/GuildChoice.h"
#include "features/gvg/lobby/GvGTopInfo.h"
#include "features/gvg/lobby/GvGTopWindows.h"
#include "game/GameUpdate.h"
#include "ui/Ask.h"
#include "ui/ComKeyboard.h"
#include "ui/home/HomeResource.h"

using Profile = MenuGuildProfile;
using Btn = eUiBtnType_;

void Profile::ResInsert() {
    m_Choices = ResCreate<GuildListLayoutRes>()->Setup("Layout/m_guild/sub_m_guild_prof_select_s_layout_root",
                                                       GUILDLINE_NUMBER);
    GuildWindow::ResInsert();
}

Profile::Info Profile::InfoOf(const GuildData& guild) {
    const auto small = [](int32_t value) { return static_cast<int16_t>(value); };
    return {guild.guildName,
            guild.emblemId,
            small(guild.moodType),
            small(guild.wantedType),
            small(guild.requestStatus),
            guild.comment,
            small(guild.gvgDtType1),
            small(guild.gvgDtType2),
            small(guild.recruitFlg)};
}

void Profile::ShowOther(const GuildStandardInfo& guild) {
    m_EditBtnActive = false;
    GuildData& other = m_Other.emplace();
    other.guildId = guild.guildId, other.guildName = guild.guildName, other.comment = guild.comment;
    other.emblemId = guild.emblemId, other.guildRank = guild.guildRank, other.gvgRank = guild.gvgRank;
    other.moodType = guild.moodType, other.wantedType = guild.wantedType, other.requestStatus = guild.requestStatus;
    other.recruitFlg = guild.recruitFlg, other.gvgDtType1 = guild.gvgDtType1, other.gvgDtType2 = guild.gvgDtType2;
    other.gvgWinCnt = guild.gvgWinCnt, other.gvgLoseCnt = guild.gvgLoseCnt;
    other.memberNum = guild.memberNum, other.childMax = 20;
}

// --- What it shows

void Profile::InitLayout() {
    auto& ui = Ui();
    m_Info = InfoOf(*GetGuildData());
    for (int32_t i = 0; i < GUILDLINE_NUMBER; ++i)
        ui.SetAddView(m_Choices->UiObject()[size_t(i)],
                      "sw_set_m_guild_prof_m_guild_prof_select_s_" + ToTextPadded(i, 2));
    const bool boss = m_EditBtnActive && GameUser::m_GuildPost == ePostType::BOSS;
    for (auto type : {Btn::Btn00, Btn::Btn02, Btn::Btn04, Btn::Btn05, Btn::Btn06}) ui.SetButtonForceOff(type, boss);
    ui.SetButtonForceOff(Btn::Btn01, m_EditBtnActive);
    ProfileInfoUpdate();
}

void Profile::ProfileInfoUpdate() {
    const GuildData& guild = *GetGuildData();
    auto& ui = Ui();
    for (auto [button, text] : {std::pair{Btn::Btn00, 263}, {Btn::Btn01, 264}, {Btn::Btn02, 273}})
        ui.SetBtnText(button, UiMes(text));
    ui.SetText(0, ComMes(common_GuildProfile));
    ui.SetText(1, m_Info.guildName);
    ui.SetText(3, ComMes(common_GuildMemberNum));
    ui.SetText(4, ComMes(common_MembersOf, {guild.memberNum, guild.Capacity()}));
    ui.SetText(5, ComMes(common_GuildRecord));
    ui.SetTextBestFit(6, true);
    ui.SetText(6, ComMes(common_GuildWinLose, {guild.gvgWinCnt, guild.gvgLoseCnt}));
    ui.SetText(7, ComMes(common_GuildProfileLevel));
    ui.SetText(8, ToText(guild.guildRank) + "/" + ToText(GameParam::GetGuildRankMax()));
    ui.SetText(9, ComMes(common_GuildGvGDuration));
    ui.SetText(10, ComMes(common_GuildGvgFirst) + " " + GuildData::BattleTime(false, m_Info.gvgDtType1));
    ui.SetText(11, ComMes(common_GuildGvgSecond) + " " + GuildData::BattleTime(true, m_Info.gvgDtType2));
    ui.SetText(12, ComMes(common_GuildApplicationRequirements));
    ui.SetText(18, ComMes(common_GuildComment));
    ui.SetText(19, m_Info.comment);
    const int32_t choices[] = {m_Info.requestStatus, m_Info.wantedType, m_Info.moodType, m_Info.recruitFlg};
    for (int32_t i = 0; i < GUILDLINE_NUMBER; ++i) ShowChoice(i, choices[i]);
    LayoutCache::GetIconEmblem(m_Info.emblemId, ui.GetRawImageEx("res_emb_0000"));
    ui.SetTextureSlice("img_m_guild_plate_rank_00", "img_m_guild_plate_rank_" + ToTextPadded(guild.gvgRank - 1, 2));
    ui.SetImageDisp("img_c_parts_ico_guild", false);
}

void Profile::ShowChoice(int32_t panel, int32_t value) {
    struct Choice {
        int32_t panel, value, message, slice;
    };
    static constexpr Choice CHOICES[] = {{0, 1, 1153, 0}, {0, 2, 1154, 2}, {1, 1, 1149, 4}, {1, 2, 1150, 2},
                                         {1, 3, 1151, 0}, {2, 1, 1145, 4}, {2, 2, 1146, 2}, {2, 3, 1147, 0},
                                         {3, 0, 1156, 0}, {3, 1, 1157, 4}};
    auto& ui = *m_Choices->UiObject()[size_t(panel)];
    auto* shown = std::ranges::find_if(CHOICES, [&](auto& one) { return one.panel == panel && one.value == value; });
    ui.SetText(0, shown == std::end(CHOICES) ? std::string() : ComMes(shown->message));
    if (shown != std::end(CHOICES))
        ui.SetTextureSlice("layer", "btn_m_guild_select_" + ToTextPadded(shown->slice, 2), "img_base");
}

// --- Changing it

void Profile::Pressed(eUiBtnType type) {
    if (type == Btn::Btn01) {
        m_OpensChart = true;
        return Close();
    }
    if (GetGuildData()->myPostType != ePostType::BOSS) return Tell(ComMes(common_GuildBossAndUnderBossMes_2));
    switch (type) {
        case Btn::Btn00:
            return ChooseEmblem();
        case Btn::Btn02:
            return ChooseConditions();
        case Btn::Btn04:
            return EnterName();
        case Btn::Btn05:
            return EnterComment();
        case Btn::Btn06:
            return ChooseTimes();
        default:
            return;
    }
}
void Profile::Closed() {
    auto host = m_Host;
    Leave();
    if (m_OpensChart && host) return host->OpenChart(MenuKind::GUILD_PROFILE);
    if (host && host->GetGuildData() && host->GetGuildData()->m_TimesChosen) ReloadGuild();
}
void Profile::ChooseEmblem() {
    OpenGuildScreen<MenuGuildEmblemChange>(this, [this](MenuGuildEmblemChange& window) {
        window.SetSelectEmblemId(m_Info.emblemId);
        window.PushDecideFunc = Late(this, [this](int32_t id) {
            Info info = m_Info;
            info.emblemId = id;
            Change(info);
        });
    });
}

void Profile::EnterName() {
    ComKeyboard::Instance()->Open(GameUpdate::GetCanvasOver(), m_Info.guildName, ComKeyboard::eHeaderType::INPUT_NAME,
                                  Late(this,
                                       [this](ComKeyboard* panel, const ComKeyboardEventArgs& entry) {
                                           if (!entry.Canceled) SetName(panel->Text());
                                       }),
                                  GameDefine::GUILD_NAME_MAX_LENGTH, true, ComMes(common_GuildNameLength),
                                  ComMes(common_GuildNameField));
}
void Profile::SetName(const std::string& typed) {
    const std::string cut = CutUnits(typed, GameDefine::GUILD_NAME_MAX_LENGTH);
    if (cut.empty()) return Tell(ComMes(common_GuildNoNameError));
    std::string name = cut;
    const auto result = GameNgWord::ChkNgWord(name, GameNgWord::eSearchType::CHECK_NAME);
    if (result == GameNgWord::eResult::SURROGATE_CHARA) return Tell(ComMes(common_GuildNameERROR, {typed}));
    if (result != GameNgWord::eResult::OK) return Tell(ComMes(common_GuildNameNG, {cut}));
    Info info = m_Info;
    info.guildName = name;
    Change(info);
}

void Profile::EnterComment() {
    constexpr int32_t COMMENT = 19;
    ComKeyboard::Instance()->Open(GameUpdate::GetCanvasOver(), m_Info.comment, Ui().GetText(COMMENT),
                                  ComKeyboard::eHeaderType::INPUT_MESSAGE,
                                  Late(this,
                                       [this](ComKeyboard* panel, const ComKeyboardEventArgs& entry) {
                                           if (!entry.Canceled && !panel->Text().empty())
                                               return SetComment(panel->Text());
                                           ProfileInfoUpdate();
                                       }),
                                  GameDefine::GUILD_COMMENT_MAX_LENGTH, true, -1, ComKeyboard::eKeyboardType::Default,
                                  ComMes(common_GuildCommentLength), ComMes(common_EnterGuildComment));
}
void Profile::SetComment(const std::string& typed) {
    Info info = m_Info;
    info.comment = CutUnits(typed, GameDefine::GUILD_COMMENT_MAX_LENGTH);
    GameNgWord::ChkNgWord(info.comment, GameNgWord::eSearchType::ALL);
    Change(info);
}

void Profile::ChooseConditions() {
    OpenGuildScreen<MenuGuildSearchApplicationRequirements>(this, [this](auto& window) {
        window.m_Info = {m_Info.requestStatus, m_Info.moodType, m_Info.wantedType, m_Info.recruitFlg};
        window.ApplicationInfoSet = Late(this, [this](auto& terms) {
            Info info = m_Info;
            info.requestStatus = static_cast<int16_t>(terms.m_App), info.moodType = static_cast<int16_t>(terms.m_Atm);
            info.wantedType = static_cast<int16_t>(terms.m_Exp), info.recruitFlg = static_cast<int16_t>(terms.m_Rec);
            Change(info);
        });
    });
}
void Profile::ChooseTimes() {
    GvGTopDisputeGetDisputeInfoAccess::TakeTimes(*GetGuildData());
    MenuMan::MenuStackPush(New<MenuGvGTopTimeSettingStack>(
        MenuGvGTopTimeSetting::EndFunc(Late(this, [this](int16_t first, int16_t second) {
            Info info = m_Info;
            info.gvgDtType1 = first, info.gvgDtType2 = second;
            GetGuildData()->m_TimesChosen = true;
            Change(info);
        }))));
}

// Shown at once; what the server or a battle refuses goes back to what the guild has.
void Profile::Change(const Info& info) {
    GuildData& guild = *GetGuildData();
    if (guild.gvgBattleFlg == 1) {
        ProfileInfoUpdate();
        return Tell(ComMes(guild.EditBattleMessage()));
    }
    m_Info = info;
    ProfileInfoUpdate();
    AskGuild<NetGuildSetProfile>(
        m_Info, [this](auto&) { Saved(); },
        [this](int32_t) {
            m_Info = InfoOf(*GetGuildData());
            ProfileInfoUpdate();
        });
}
void Profile::Saved() {
    GuildData& guild = *GetGuildData();
    guild.guildName = m_Info.guildName, guild.comment = m_Info.comment;
    guild.emblemId = m_Info.emblemId, guild.moodType = m_Info.moodType, guild.wantedType = m_Info.wantedType;
    guild.requestStatus = m_Info.requestStatus, guild.recruitFlg = m_Info.recruitFlg;
    guild.gvgDtType1 = m_Info.gvgDtType1, guild.gvgDtType2 = m_Info.gvgDtType2;
    if (auto* header = HomeResource::Instance()) header->SetDaimon(guild.emblemId);
}
