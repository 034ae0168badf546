#include "features/pvp/PvpDeckEditMenu.h"

#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "features/pvp/PvPMgr.h"
#include "game/UtilGame.h"
#include "net/commands/Pvp.h"
#include "ui/GameUiObject.h"

void PvpDeckEditMenuStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    HomeWindowStack::MenuInsert();
}
Ptr<HomeWindowForm> PvpDeckEditMenuStack::CreateForm() {
    auto form = New<PvpDeckEditMenuForm>();
    form->SwitchDeckTypeTop = SwitchFunc;
    form->TestBattleFunc = TestBattleFunc;
    return form;
}

PvpDeckEditMenuForm::PvpDeckEditMenuForm()
    : ArenaDeckEditForm({.arena = eArena::PVP,
                         .layout = "m_pvp_top/root_m_pvp_deckedit_cl",
                         .list = CardList::eUseListType::MULTI_CORP,
                         .tab = SceneHomeTypes::SceneTab::SCENE_PVP_TOP,
                         .decks = GameUser::PvpCorps(),
                         .attackNo = GameUser::m_SelectPvpRaidCorpsNo,
                         .defenceNo = GameUser::m_SelectPvpInterCeptCorpsNo}) {}

int32_t PvpDeckEditMenuForm::GetTotalPower(eKind kind) const {
    int32_t power = 0;
    for (int64_t id : Corps(kind).m_CharaDbId)
        if (auto* chara = Chara(id)) power += chara->GetBattlePower(-1, true);
    return power;
}
std::string PvpDeckEditMenuForm::ChangeTotalPowerString(int32_t value) { return UtilGame::GetNumberMsgComma(value); }

void PvpDeckEditMenuForm::ShowTexts() {
    constexpr int32_t BOSS_SKILL_LENGTH = 60;
    GameUiObject& ui = Window();
    for (auto [kind, first] : {std::pair{eKind::ATTACK, 50}, {eKind::DEFENCE, 55}}) {
        const std::string words[] = {
            Corps(kind).CorpsName(), ComMes(common_PvPDeckBonus),
            ChangeTotalPowerString(PvPMgr::Instance()->GetTotalDeckBonus(Corps(kind).m_CharaDbId)),
            ComMes(common_PvPDeckEditTotalCost), ChangeTotalPowerString(GetTotalCost(kind))};
        for (int32_t text = first; auto& word : words) ui.SetText(text++, word);
    }
    auto* boss = Chara(Corps(eKind::DEFENCE).m_CharaDbId[0]);
    auto* skill = boss ? GameParam::GetPvPBossCharaFromCharaIdOrNull(boss->DataID()) : nullptr;
    ui.SetText(45, UiMes(ui_PvPBattleAutoSettingTxt));
    ui.SetText(60, "");
    ui.SetText(61, UiMes(ui_PvPDeckCaution));
    ui.SetText(62, skill ? CharacterUtils::GetShortText(skill->GetSkillContentText(), BOSS_SKILL_LENGTH) : "");
    ui.SetText(65, LeaderSkill(eKind::ATTACK));
    ui.SetBtnText(eUiBtnType::Btn01, UiMes(ui_PvPDeckEditTest));
    ui.SetButtonForceOff(eUiBtnType::Btn01,
                         Corps(eKind::ATTACK).m_CharaDbId[0] > 0);  // nobody fights for an empty deck
}

void PvpDeckEditMenuForm::Save(eKind kind) { Send<NetPvpEditPvpCorps>(kind); }
