#include "features/quest/QuestHelperPanel.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/render/Texture.h"
#include "engine/scene/ResourceStore.h"
#include "features/status/CardDataUtil.h"
#include "features/status/StatusWindows.h"
#include "game/UtilGame.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardRank.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

using Form = QuestHelperPanelForm;
enum : int32_t { NAME, LEVEL_LABEL, LEVEL, REWARD, HEAT_ACTION, POWER, LEADER_ABILITY, POWER_LABEL };

void QuestHelperPanelRes::ContInit() {
    for (auto& panel : m_UiObject) {
        panel->SetInOutLayer("sub_m_quest_helper_panel_set_m_quest_helper_panel");
        panel->SetActive(false);
    }
}

Form::QuestHelperPanelForm() = default;
Form::~QuestHelperPanelForm() = default;

Form* Form::Setup(Ptr<GameUiObject> obj, const Helper& friendData, int32_t index, Ptr<CardILayoutForm> cardObj,
                  bool eventBoostFlg, int32_t eventId) {
    m_UiObj = std::move(obj);
    m_FriendData = friendData, m_Index = index, m_CardIForm = std::move(cardObj), m_EventBoostFlg = eventBoostFlg,
    m_EventId = eventId;
    return this;
}

void Form::Bound() {
    Ref<Form> self = this;
    for (auto& button : m_UiObj->ButtonList()) {
        if (!button) continue;
        button->SetCallbackAnimEnd([self](auto*, const UiButtonAnimeEventArgs& args) {
            if (self && args.BtnType() == eUiBtnType::Btn00) self->Choose();
        });
        button->SetCallbackUpdate([self](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
            if (self) self->Held(sender, args);
        });
        button->SetOnClickSeReq(eSeSys::DECIDE);
    }
}
void Form::PanelInitLayout() {
    m_UiObj->SetText(LEVEL_LABEL, GameMessage::GetComMes(common_UnitListPanel001));
    m_UiObj->SetText(POWER_LABEL, GameMessage::GetComMes(common_FightingPower));
    if (auto* virtue = m_UiObj->GetRawImageEx("res_item_0003"))
        LayoutCache::GetIconItem(GameParam::GetRewardIconFromRewardKind(eRewardKind::TOKU, 0), virtue);
    m_UiObj->SetRaycastTargetOffOtherButton();
    Fill();
}

void Form::ChangeUnitListData(const Helper& data) {
    m_FriendData = data;
    Fill();
}

void Form::Fill() {
    constexpr int32_t ABILITY_LENGTH = 30;
    auto& panel = *m_UiObj;
    const bool lent = m_FriendData.supportCharaFlg;
    panel.SetText(NAME, m_FriendData.playerName);
    panel.SetText(LEVEL, m_FriendData.playerLevel);
    ShowImage(panel, "img_c_parts_ico_follow", !lent && m_FriendData.IsFriend());
    if (m_FriendData.IsFriend())
        panel.SetTextureSlice("img_c_parts_ico_follow",
                              m_FriendData.unitType == 2 ? "img_c_parts_ico_follow" : "img_c_parts_ico_follow_01");
    ShowImage(panel, "img_c_parts_ico_uni", false);
    ShowImage(panel, "res_item_0003", !lent);
    panel.SetText(REWARD, lent ? "" : "+" + ToText(m_FriendData.rewardCount));
    std::string heat;
    if (auto* chara = lent ? GameParam::GetCharaFromDataIdOrNull(m_FriendData.mCharaId) : nullptr)
        heat = GameParam::GetSkillFromDataId(chara->GetParam(ParamChara::HEAT_ACTION_ID))->m_Name;
    panel.SetText(HEAT_ACTION, heat);
    const int32_t power = m_FriendData.GetBattlePower(true);
    panel.SetText(POWER, UtilGame::GetNumberMsgComma(power));
    panel.SetText(LEADER_ABILITY, lent ? ""
                                       : CardDataUtil::GetReserveUnit2CardDataAdapter(m_FriendData)
                                             ->GetLeaderAbilityContentTextCut(ABILITY_LENGTH));
    panel.SetTextBestFit(LEADER_ABILITY, true, 20, 19);
    if (UnitTextureSetFunc) UnitTextureSetFunc(m_FriendData, m_Index, power);
}

bool Form::SetRawImageEx(const std::string& layerName, const std::string& texPath) {
    RawImageEx* image = nullptr;  // the last one of that name
    if (m_UiObj && m_UiObj->Root())
        for (auto* one : m_UiObj->Root()->GetAllBelow<RawImageEx>())
            if (one->Owner()->Name() == layerName + " (ImageView)") image = one;
    auto texture = image ? ResourceStore::Load(texPath).As<Texture>() : nullptr;
    if (!texture) return false;
    image->SetAlphaTexture(nullptr);
    image->m_MaterialMul = image->m_MaterialAdd = nullptr;
    image->SetMaterial(nullptr);
    image->SetTexture(std::move(texture));
    image->SetUvRect({0, 0, 1, 1});
    return true;
}

void Form::Choose() {
    using Wait = TutoCommandStepList::eTutoCommandStepDef;
    auto& tuto = *GameTuto::Instance();
    if (tuto.ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG002) &&
        tuto.GetStepScriptNeedInput() == Wait::STEP_SELECT_HELPER_1_2)
        tuto.SetStepScriptNext();
    if (SelectHelper) SelectHelper(Helper(m_FriendData));
}

void Form::Held(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args);
    auto gage = m_CardIForm->m_GageLayout;
    if (!update || !gage || !gage->LongTapGaugeAnim() || !gage->Hold(sender, update->Stat(), m_UiCardLongPressTimer))
        return;
    gage->ShowEmpty();
    MenuUiStatusUnit::Request([self = Ref<Form>(this)] {
        auto* window = MenuUiStatusUnit::Instance();
        if (!self || !window) return;
        const Helper& helper = self->m_FriendData;
        auto& charas = GameUser::m_EventCharaList;
        window->m_DispEventIconFlg =
            self->m_EventBoostFlg && self->m_EventId > 0 && charas && std::ranges::any_of(*charas, [&](auto& one) {
                return one.mCharaId == helper.mCharaId && one.eventId == self->m_EventId;
            });
        window->Open(helper.mCharaId, helper.ToUserChara(), GameUpdateTypes::eCanvasType::OVER);
    });
}

// --- A place of the list

void QuestHelperPanelCell::Create(const ScrollValue& option) {
    auto* argument = option.Get<QuestHelperArgument>();
    m_PanelObject = argument ? argument->HelperForm() : nullptr;
    m_UiObject = m_PanelObject ? m_PanelObject->m_UiObj : nullptr;
}
void QuestHelperPanelCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    auto* helper = item.Get<const QuestHelperPanelForm::Helper*>();
    if (!helper || !m_PanelObject) return;
    m_UiObject->SetActive(true);
    m_PanelObject->ChangeUnitListData(**helper);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
