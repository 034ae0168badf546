#include "features/events/scoutarena/ScoutArenaScout.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/ScoutArenaGameUser.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "net/CommandCom.h"
#include "presentation/CardLLayout.h"
#include "presentation/CardRank.h"
#include "ui/GameUiObject.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType;
using Form = ScoutArenaScoutForm;

// --- The request

void MenuStackScoutArenaScout::ComInsert() {
    auto com = ComCreate<CommandCom<NetScoutArenaExecScout>>();
    com->m_Keys = {.kind = SCOUT_GACHA_USE_ITEM_KIND,
                   .itemId = static_cast<int16_t>(m_ItemId),
                   .count = m_Count,
                   .scoutKind = static_cast<int16_t>(m_ScoutType)};
    com->onSucceeded = Late(this, &MenuStackScoutArenaScout::Take);
}
void MenuStackScoutArenaScout::Take(const NetScoutArenaExecScout::DecodeData& reply) {
    for (auto& chara : reply.scoutCharaList) m_ScoutCharaList.push_back(chara.mCharaId);
    m_ArenaCoinAmount = reply.getArenaCoinCount;
    // Nobody new has come when each of them has become a coin.
    if (m_ArenaCoinAmount != static_cast<int32_t>(m_ScoutCharaList.size()))
        ScoutArenaGameUser::SetParamCharaAccess(reply.userCharaList);
    GameUser::SetItemParamAccess(reply.userItemList);
}

void MenuStackScoutArenaScout::MenuInsert() {
    HomeWindowStack::MenuInsert();
    MenuCreate<MenuUiStatusUnit>();
}
Ptr<HomeWindowForm> MenuStackScoutArenaScout::CreateForm() {
    return New<ScoutArenaScoutForm>(
        Form::Draw{m_ScoutType == eScoutType::GOLD, m_ItemId, m_ArenaCoinAmount, m_ScoutCharaList, m_Again});
}

// --- The show

namespace {
// The large card that comes in, and those that show several characters together.
std::vector<std::string> Layouts(size_t charas) {
    std::vector<std::string> names{"m_event_scout_card_open/root_m_event_scout_card_open"};
    names.resize(charas > 1 ? charas + 2 : 2, "res_card/Resources/sub_res_card_l");
    return names;
}
}  // namespace

Form::ScoutArenaScoutForm(Draw draw) : HomeWindowForm(Layouts(draw.charas.size())), m_Draw(std::move(draw)) {}
Form::~ScoutArenaScoutForm() = default;

bool Form::IsVEZUp(int32_t chara) {
    auto* master = GameParam::GetCharaFromDataIdOrNull(chara);
    return master && master->GetParam(ParamChara::RARITY) >= CardRank::eRarity::VEZ;
}

void Form::Fill() {
    auto& ui = Window();
    m_CardL = New<CardLLayout>();
    m_CardL->SetLayout(m_Res->m_Parts[1], 0, CardLLayout::Slot::STATUS_UNIT);
    for (auto [button, words] : {std::pair{Btn::Btn00, UiMes(ui_Skip)},
                                 {Btn::Btn02, UiMes(ui_GachaHistoryBtnText02)},
                                 {Btn::Btn03, ComMes(common_Close)},
                                 {Btn::Btn04, ComMes(common_EventScoutOneMore)}})
        ui.SetBtnText(button, words);
    ui.SetTextureSlice("phone", m_Draw.gold ? "img_m_event_scout_phone_g" : "img_m_event_scout_phone_s", "ring");
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
    m_ChatHidden.Set(true);
}
void Form::FillList() {
    auto& ui = Window();
    ui.SetAddLayout("res_card_l", m_CardL->RootLayout());
    ui.SetButtonEnableTouchAndGray(
        Btn::Btn04, GameUser::GetOwnerItemNumFromDbId(m_Draw.ticket) >= static_cast<int64_t>(m_Draw.charas.size()));
    SetStep(eStep::PHONE_IN);
}
void Form::ContRelease() {
    ScoutArenaMgr::Instance()->IsCharaInfo = false;  // the player may leave from there
    for (auto& card : std::exchange(m_CardResultArray, {})) card->ReleaseLayout();
    UtilGame::SafeRelease(m_CardL);
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(true);
    m_ChatHidden.Set(false);
    HomeWindowForm::ContRelease();
}

void Form::Play(const char* view, const char* from, const char* to, bool loop) {
    const std::string layer = "root_m_event_scout_card_open_" + std::string(view);
    m_AnimLeft = Window().GetAnimeLabelKeyFrame(layer, to) - Window().GetAnimeLabelKeyFrame(layer, from);
    Window().SetLayerAnime(layer, from, to, loop);
}

void Form::SetStep(eStep step) {
    m_Step = step;
    auto& ui = Window();
    const bool ringing = step < eStep::ALL_CARD_CUTIN, all = step == eStep::ALL_DISP_WAIT,
               one = m_Draw.charas.size() == 1, together = !one && step >= eStep::RESULT_CARD_LOAD;
    ui.SetLayerDisp("root_m_event_scout_card_open_phone", ringing);
    ui.SetLayerDisp("root_m_event_scout_card_open_star", false);
    ui.SetLayerDisp("root_m_event_scout_card_open_res_card", !ringing && !together);
    ui.SetLayerDisp("root_m_event_scout_card_open_all", together);
    ui.SetButtonVisible(Btn::Btn00, step == eStep::ALL_CARD_CUTIN && !one);
    ui.SetButtonVisible(Btn::Btn02, all && one);
    ui.SetButtonVisible(Btn::Btn03, all);
    ui.SetButtonVisible(Btn::Btn04, all);
    ui.SetButtonVisible(Btn::Btn05, step == eStep::PHONE_WAIT);
    switch (step) {
        case eStep::PHONE_IN:
            ui.SetImageDisp("rare", std::ranges::any_of(m_Draw.charas, IsVEZUp));
            return Play("phone", "s_00", "e_00");
        case eStep::PHONE_WAIT:
            return Play("phone", "s_01", "e_01", true);
        case eStep::PHONE_OUT:
            GameSound::Instance()->PlaySeSys(eSeSys::SHOP1);
            return Play("phone", "s_02", "e_02");
        case eStep::ALL_CARD_CUTIN:
            return CutIn();
        case eStep::RESULT_CARD_LOAD:
            return LoadResults();
        case eStep::ALL_DISP_INIT:
            return Play(one ? "res_card" : "all", "s_04", "e_04");
        case eStep::ALL_DISP_WAIT:
            return ShowCoins();
    }
}

void Form::CutIn() {
    if (m_CharaIndex >= m_Draw.charas.size())
        return SetStep(m_Draw.charas.size() > 1 ? eStep::RESULT_CARD_LOAD : eStep::ALL_DISP_INIT);
    const int32_t chara = m_Draw.charas[m_CharaIndex++];
    GameSound::Instance()->PlaySeSys(eSeSys::GACHA_GET_SSR);
    m_CardL->SetScoutArenaUnitId(chara);
    m_CardL->SetScoutArenaPicture();
    Window().SetLayerDisp("root_m_event_scout_card_open_star", IsVEZUp(chara));
    Play("res_card", "s_03", IsVEZUp(chara) ? "e_s3" : "e_03");
}

// Their models need the place of the one that came in.
void Form::LoadResults() {
    UtilGame::SafeRelease(m_CardL);
    for (size_t i = 0; i < m_Draw.charas.size(); ++i) {
        const int32_t chara = m_Draw.charas[i];
        auto& card = *m_CardResultArray.emplace_back(New<CardLLayout>());
        card.SetLayout(m_Res->m_Parts[i + 2], 0,
                       static_cast<CardLLayout::Slot>(CardLLayout::Slot::CARD_SMALL1 + static_cast<int32_t>(i)));
        Window().SetAddLayout("res_card_l_" + ToTextPadded(i + 1, 2), card.RootLayout());
        card.SetScoutArenaUnitId(chara);
        card.SetScoutArenaPicture();
        card.SetCustomLongPressCallback(Late(this, [this, chara] {
            if (m_Step == eStep::ALL_DISP_WAIT) ShowStatus(chara);
        }));
    }
}

void Form::Cont() {
    if (m_StatusOpen) {
        auto* status = MenuUiStatusUnit::Instance();
        if (status && status->IsOpen()) return;
        m_StatusOpen = ScoutArenaMgr::Instance()->IsCharaInfo = false;
        for (auto& card : m_CardResultArray) card->SetVisible(true);
    }
    if ((m_AnimLeft -= Clock::FrameSeconds()) > 0) return;
    if (m_Step == eStep::PHONE_IN)
        SetStep(eStep::PHONE_WAIT);
    else if (m_Step == eStep::PHONE_OUT)
        SetStep(eStep::ALL_CARD_CUTIN);
    else if (m_Step == eStep::ALL_CARD_CUTIN)
        CutIn();
    else if (m_Step == eStep::RESULT_CARD_LOAD && std::ranges::all_of(m_CardResultArray, &CardLLayout::IsReady))
        SetStep(eStep::ALL_DISP_INIT);
    else if (m_Step == eStep::ALL_DISP_INIT)
        SetStep(eStep::ALL_DISP_WAIT);
}

void Form::PushBtn(eUiBtnType type) {
    if (type == Btn::Btn05 && m_Step == eStep::PHONE_WAIT) SetStep(eStep::PHONE_OUT);
    if (type == Btn::Btn00 && m_Step == eStep::ALL_CARD_CUTIN) SetStep(eStep::RESULT_CARD_LOAD);
    if (m_Step != eStep::ALL_DISP_WAIT || m_StatusOpen) return;
    if (type == Btn::Btn02 && !m_Draw.charas.empty()) ShowStatus(m_Draw.charas[0]);
    if (type == Btn::Btn04) *m_Draw.again = true;
    if (type == Btn::Btn03 || type == Btn::Btn04) Close();
}

// Characters whom the player has already become coins.
void Form::ShowCoins() {
    constexpr int32_t COIN = 386;
    if (m_Draw.coins < 1) return;
    MenuRewardGetWindowTypes::RewardList list{{.kind = eRewardKind::ITEM, .value = COIN, .count = m_Draw.coins}};
    MenuMan::MenuStackPush(New<MenuRewardGetWindowStack>(std::move(list), nullptr, 1, UiMes(ui_UseTowerItemTitle), 1,
                                                         UiMes(ui_ScoutArena_CharacterDuplication01)));
}

// The newest of them.
void Form::ShowStatus(int32_t chara) {
    auto* status = MenuUiStatusUnit::Instance();
    const auto cards = ScoutArenaGameUser::GetSameCharaOwnerCharaIdListFromId(chara);
    if (!status || cards.empty()) return;
    ScoutArenaMgr::Instance()->IsCharaInfo = m_StatusOpen = true;
    status->Open(cards.back(), MenuUiStatusUnit::eCanvasType::OVER);
    for (auto& card : m_CardResultArray) card->SetVisible(false);
}

// --- Lists of characters

MenuStackScoutArenaCharaDialog::MenuStackScoutArenaCharaDialog(std::vector<Card> charas, eNowScene now,
                                                               std::function<void()> close)
    : MenuGachaSelectCardStack(std::move(charas), Kind::CHECK, [close = std::move(close)](const Card*) {
          if (close) close();
      }) {
    m_GrownSkills = true;
    if (now == eNowScene::NONE) return;
    m_Title = UiMes(now == eNowScene::SCOUT ? ui_ScoutArena_ScoutList01 : ui_ScoutArena_GachaResultNotify);
    m_Line = ComMes(now == eNowScene::SCOUT ? common_GachaCharacter : common_Notify01);
}
MenuGachaSelectCardStack::Card MenuStackScoutArenaCharaDialog::Grown(int32_t chara) {
    Card card;
    card.kind = eRewardKind::CHARA, card.value = chara, card.count = 1;
    auto* master = GameParam::GetCharaFromDataIdOrNull(chara);
    if (!master) return card;
    card.transcends = master->GetParam(ParamChara::LIMIT_BREAK_MAX);
    card.level = card.levelMax = GameParam::GetUnitLevelMaxParam(master->GetParam(ParamChara::RARITY), card.transcends);
    card.awaken = MAX_AWAKE_NUM;
    return card;
}
