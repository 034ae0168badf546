#include "features/guild/invest/MenuGuildInvestmentWindow.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/UrlDefine.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/guild/GuildLayoutRes.h"
#include "features/options/ConfigGaugeForm.h"
#include "game/UtilGame.h"
#include "net/ApplyReply.h"
#include "ui/Ask.h"
#include "ui/ComInput.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/WebViewLayoutStack.h"

using Window = MenuGuildInvestmentWindow;
using Btn = eUiBtnType_;

namespace {
constexpr int32_t INVESTMENT_POINT = 205;  // the item
constexpr const char *KNOB = "sw_anim_m_guild_inv_gage_sw_btn_m_guild_lever",
                     *BAR = "sw_anim_m_guild_inv_gage_gauge_m_guild_inv_bar",
                     *EXP_GAUGE = "sw_anim_m_guild_inv_exp_gage_gauge_m_guild_inv_bar",
                     *REWARD_GAUGE = "sw_anim_m_guild_inv_exp_gage2_gauge_m_guild_inv_base",
                     *LEVEL_UP = "sw_anim_m_guild_lvup_img_m_travel_lvup_c",
                     *REWARD = "sw_anim_m_guild_supply_txt_img_m_guild_supply_txt";

std::string Comma(int64_t number) { return UtilGame::GetNumberMsgComma(number); }
std::string Bright(const std::string& text) { return ComMes(common_Font_Color_FEE222, {text}); }
// "3/60", the first part large
std::string Share(int32_t part, int32_t whole) {
    return ComMes(common_TextSizeMsg, {48, Bright(ToText(part))}) + ComMes(common_TextSizeMsg, {32, "/"}) +
           ComMes(common_TextSizeMsg, {32, whole});
}
}  // namespace

void Window::ResInsert() {
    m_Panels = ResCreate<GuildListLayoutRes>()->Setup("Layout/m_guild/sub_m_guild_eff_list_layout_root",
                                                      static_cast<int32_t>(GuildEffects::Of(0).size()));
    GuildWindow::ResInsert();
}
void Window::ContRelease() { GameSound::Instance()->StopAcbSe(); }

void Window::InitLayout() {
    auto& ui = Ui();
    for (size_t i = 0; i < m_Panels->UiObject().size(); ++i)
        ui.SetAddView(m_Panels->UiObject()[i], "sw_set_m_guild_inv_m_guild_eff_list_" + ToText(i + 1));
    ui.SetText(16, ComMes(common_CWinHdText44));
    for (auto [button, text] : {std::pair{Btn::Decide, 266}, {Btn::Cancel, 2}, {Btn::Btn00, 267}})
        ui.SetBtnText(button, UiMes(text));
    ui.SetButtonEnableTouch(Btn::Scr, false);
    ui.SetTextureSlice("img_m_guild_plate_rank_00",
                       "img_m_guild_plate_rank_" + ToTextPadded(std::max(GetGuildData()->gvgRank - 1, 0), 2));
    for (auto [button, sound] : {std::pair{Btn::Decide, eSeSys::IMPORTANT}, {Btn::Btn00, eSeSys::TAB_SELECT}})
        if (auto* one = ui.GetButton(button)) one->SetOnClickSeReq(sound);
    if (auto* lever = ui.GetButton(Btn::Btn02)) {
        lever->SetOnClickSeReq(eSeSys::NO_SOUND);
        lever->SetCallbackDown(Late(this, [this] {
            if (m_Step == eStep::IDLE && Most() > 0) m_Step = eStep::TOUCHED;
        }));
    }
}

// --- What it shows

// None at the highest rank.
const int32_t* Window::NextRank() { return GameParam::GetGuildRankData(GetGuildData()->guildRank + 1); }
int32_t Window::NextRankPoint() {
    const auto next = NextRank();
    return next ? next[GameParam::eGuildRankData::NECESSARY_POINT] : 0;
}
int32_t Window::Most() {
    return NextRank() ? std::clamp(NextRankPoint() - GetGuildData()->poolPoint, 0, m_HavePoint) : m_HavePoint;
}

void Window::SetPoint(int32_t point) {
    const int32_t most = Most(), before = std::exchange(m_InvPoint, std::clamp(point, 0, most));
    if (m_InvPoint != before && m_Step == eStep::LEVER) GameSound::Instance()->PlaySeSys(eSeSys::WORD);
    const float rate = most > 0 ? static_cast<float>(m_InvPoint) / static_cast<float>(most) : 0;
    for (auto* layer : {KNOB, BAR}) SetGauge(layer, rate, rate);
    Ui().SetText(4, ComMes(common_GuildInvInfo05, {Comma(m_InvPoint)}));
    Ui().SetButtonForceOff(Btn::Decide, m_InvPoint > 0);
    Ui().SetButtonForceOff(Btn::Btn00, m_HavePoint > 0);
}

void Window::ShowAll() {
    const GuildData& guild = *GetGuildData();
    m_HavePoint = GameUser::GetOwnerItemNumFromDbId(INVESTMENT_POINT);
    m_Support = {guild.supportPt, guild.needSupportPt};
    ShowTexts();
    ShowSupport();
    ShowEffects();
    SetPoint(0);
    RunExpGauge(0);
    RunGauge(REWARD_GAUGE, m_Support.Rate(), m_Support.Rate());
}

void Window::ShowTexts() {
    const GuildData& guild = *GetGuildData();
    auto& ui = Ui();
    std::string next = ComMes(common_GuildInvInfo07), grants;
    if (const auto row = NextRank()) {
        using Data = GameParam::eGuildRankData;
        using Effect = GuildEffects::eEffectType;
        const int32_t type = row[Data::EFFECT_TYPE], value = row[Data::EFFECT_VALUE];
        const bool hinders = type >= Effect::GVG_PT_DOWN_1 && type <= Effect::GVG_PT_DOWN_3;
        std::string name = ComMes(common_GuildLvEffect_EnemyGuildPtDown_BaseMsg + type);
        if (hinders) name = ComMes(common_GuildLvEffect_EnemyGuildPtDown_BaseMsg) + "(" + name + ")";
        next = ComMes(common_GuildInvInfo03, {guild.guildRank + 1}) +
               ComMes(common_GuildInvInfo04, {Comma(NextRankPoint() - guild.poolPoint)});
        grants = ComMes(
            common_GuildInvInfo02,
            {guild.guildRank + 1, name,
             type == Effect::ORDER
                 ? ""
                 : Bright(ComMes(hinders ? common_GuildLvEffect_Value_2 : common_GuildLvEffect_Value, {value}))});
    }
    ui.SetText(0, ComMes(common_GuildInvInfo06));
    ui.SetText(1, Share(guild.guildRank, GameParam::GetGuildRankMax()));
    ui.SetText(2, next);
    ui.SetText(3, grants);
    ui.SetText(5, ComMes(common_GuildInvInfo01));
    for (int32_t text : {6, 7}) ui.SetTextBestFit(text, true);
    ui.SetText(6, ComMes(common_GuildInvInfo08));
    ui.SetText(7, ComMes(common_GuildInvInfo05, {Comma(m_HavePoint)}));
    ui.SetText(11, ComMes(common_GuildInvInfo05, {ComMes(common_PlusNumMessage, {Comma(guild.gvgRankReinforce)})}));
}

void Window::ShowSupport() {
    const GuildData& guild = *GetGuildData();
    Ui().SetText(8, ComMes(common_GuildSupportLv));
    Ui().SetText(9, Share(guild.supportLv, guild.maxSupportLv));
    Ui().SetText(10, ComMes(common_GuildSupportPointText, {Comma(std::max(m_Support.size - m_Support.points, 0))}));
    LayoutCache::GetIconItem(guild.supportImageId, Ui().GetRawImageEx("res_item"));
}

void Window::ShowEffects() {
    const auto effects = GuildEffects::Of(GetGuildData()->guildRank);
    for (size_t i = 0; i < m_Panels->UiObject().size(); ++i) GuildEffects::Show(*m_Panels->UiObject()[i], effects[i]);
}

void Window::SetGauge(const char* layer, float from, float to) {
    auto& ui = Ui();
    const float start = ui.GetAnimeLabelKeyFrame(layer, "s_00"),
                length = ui.GetAnimeLabelKeyFrame(layer, "e_00") - start;
    ui.SetLayerAnime(layer, start + std::clamp(from, 0.0f, 1.0f) * length, start + std::clamp(to, 0.0f, 1.0f) * length,
                     false);
}
// The longer the way, the faster.
void Window::RunGauge(const char* layer, float from, float to) {
    if (to - from > 0.15f) Ui().SetAnimeSpeed(to - from < 0.5f ? 3 : 5);
    SetGauge(layer, from, to);
    if (to > from) GameSound::Instance()->PlaySeSys(eSeSys::GAUGE_UP);
}
void Window::RunExpGauge(int32_t added) {
    const float need = static_cast<float>(NextRankPoint()), has = static_cast<float>(GetGuildData()->poolPoint);
    if (need > 0)
        RunGauge(EXP_GAUGE, has / need, (has + static_cast<float>(added)) / need);
    else
        RunGauge(EXP_GAUGE, 1, 1);
}
bool Window::Moves(const char* layer) { return Ui().ChkLayerAnimePlaying(layer); }

// --- Giving points

void Window::Pressed(eUiBtnType type) {
    if (m_Step != eStep::IDLE) return;
    if (type == Btn::Btn00) return SetPoint(Most());
    if (type == Btn::Btn01)
        return MenuMan::MenuStackPush(New<WebViewLayoutStack>("", UrlDefine::eUrlType::INFO_GUILD_NEW_SKILL, true));
    if (type != Btn::Decide || m_InvPoint < 1) return;
    m_Sent = m_InvPoint;
    SetPoint(0);
    RunExpGauge(NextRank() ? m_Sent : 0);
    m_Step = eStep::EXP_GAUGE;
}

void Window::ContWindow() {
    if (!std::exchange(m_Filled, true)) ShowAll();
    switch (m_Step) {
        case eStep::TOUCHED:  // ComInput hears of it later in this frame
            m_Step = eStep::LEVER;
            return;
        case eStep::LEVER: {
            int32_t x = 0, y = 0;
            if (!ComInput::Instance()->GetTouchStartPos(x, y)) {
                m_Step = eStep::IDLE;
            } else if (auto* base = Ui().GetRawImageEx("layer", "gauge_m_guild_inv_base")) {
                SetPoint(ToInt(static_cast<float>(ConfigGaugeForm::ValueUnderFinger(base)) / 100 *
                               static_cast<float>(Most())));
            }
            return;
        }
        case eStep::EXP_GAUGE:
            if (!Moves(EXP_GAUGE)) Invest();
            return;
        case eStep::LV_UP:
            if (!Moves(LEVEL_UP)) TellMoney();
            return;
        case eStep::REWARD_GAUGE:
            if (Moves(REWARD_GAUGE)) return;
            if (m_Support.size < 1 || m_Support.points < m_Support.size) return TellRewards();
            Ui().SetAnimeSpeed(1);
            Ui().SetLayerAnime(REWARD, "s_00", "e_00", false);
            GameSound::Instance()->PlaySeSys(eSeSys::LEVELUP);
            m_Step = eStep::REWARD_SHOW;
            return;
        case eStep::REWARD_SHOW:
            if (Moves(REWARD)) return;
            m_Support.points = 0;
            FillSupport(std::exchange(m_Support.carried, 0));
            return;
        default:
            return;
    }
}

void Window::Invest() {
    m_Step = eStep::SEND;
    m_BeforeMoney = GameUser::m_Money;
    AskGuild<NetGuildSetRankUp>(
        {m_Sent, GetGuildData()->guildId}, [this](auto& reply) { Invested(reply); }, [this](int32_t) { Rest(); });
}

void Window::Invested(const NetGuildSetRankUp::DecodeData& reply) {
    ApplyReply(reply);
    GuildData& guild = *GetGuildData();
    const int32_t before = std::exchange(guild.guildRank, reply.guildRank);
    guild.poolPoint = reply.poolPoint, guild.supportLv = reply.supportLv, guild.supportPt = reply.supportPt;
    guild.needSupportPt = reply.needSupportPt, guild.supportImageId = reply.supportImageId;
    guild.goreiNum += GuildEffects::OrdersBetween(before, guild.guildRank);
    m_SupportRewardList = reply.supportRewardList;
    m_HavePoint = GameUser::GetOwnerItemNumFromDbId(INVESTMENT_POINT);
    ShowTexts();
    SetPoint(0);
    FormUpdate();
    if (guild.guildRank == before) return TellMoney();
    ShowEffects();
    Ui().SetAnimeSpeed(1);
    RunExpGauge(0);
    Ui().SetLayerAnime(LEVEL_UP, "s_00", "e_00", false);
    GameSound::Instance()->PlaySeSys(eSeSys::LEVELUP);
    m_Step = eStep::LV_UP;
}

void Window::TellMoney() {
    m_Step = eStep::MONEY;
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogOk(
                eDialogSize::SIZE_S,
                ComMes(common_GuildInvGetMoney, {UtilGame::GetMoneyMsgComma(GameUser::m_Money - m_BeforeMoney, false)}),
                ComMes(common_GuildInvGetMoneyTitle));
            dialog.SetOpenSe(eSeSys::MONEY_GET);
        },
        this, [this] { FillSupport(m_Sent); });
}

float GuildSupportGauge::Add(int32_t value) {
    constexpr int32_t SHOWN = 3;
    if (size < 1) return 0;  // no more rewards
    points += value;
    if (points / size > SHOWN) points = SHOWN * size + points % size;
    carried = std::max(points - size, 0);
    points -= carried;
    return Rate();
}
void Window::FillSupport(int32_t points) {
    const float from = m_Support.Rate();
    RunGauge(REWARD_GAUGE, from, m_Support.Add(points));
    m_Step = eStep::REWARD_GAUGE;
}

void Window::TellRewards() {
    if (m_SupportRewardList.empty()) return Rest();
    m_Step = eStep::REWARDS;
    auto rewards = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
    for (auto& reward : m_SupportRewardList) rewards->push_back({reward.kind, reward.value, reward.count});
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogRewardList(rewards, ComMes(common_GuildSupportRewardMessage));
            dialog.SetOpenSe(eSeSys::ITEM_GET);
        },
        this, &Window::Rest);
}

void Window::Rest() {
    GameSound::Instance()->StopAcbSe();
    Ui().SetAnimeSpeed(1);
    ShowAll();
    m_Step = eStep::IDLE;
}
