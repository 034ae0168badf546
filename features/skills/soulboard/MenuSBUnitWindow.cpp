#include "features/skills/soulboard/MenuSBUnitWindow.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "presentation/CardLLayout.h"
#include "ui/home/HomeResBase.h"

using Step = MenuSBUnitWindow::Step;
using Type = MenuSBUnitWindow::eUnlockSkillType;

class SBUnitWindowRes : public HomeResBase {
public:
    void ContLoad() override {
        m_UiRootObject = CreateUI("Layout/m_soul/root_m_soul_win_unit_layout_root", eCanvasType::NONE);
        m_UiCardObject = CreateUI("Layout/res_card/Resources/sub_res_card_l_layout_root", eCanvasType::NONE);
        m_CardLLayout = New<CardLLayout>();
        m_CardLLayout->SetLayout(m_UiCardObject, 4, CardLLayout::Slot::CARD_LARGE);
    }
    void Destroy() override {
        if (m_CardLLayout) std::exchange(m_CardLLayout, nullptr)->ReleaseLayout();
        HomeResBase::Destroy();
    }
    Ptr<GameUiObject> m_UiRootObject, m_UiCardObject;
    Ptr<CardLLayout> m_CardLLayout;
};

class SBUnitWindowForm : public StatusWindowForm {
public:
    ENUM(eSoulBoardWinodwText, TITLE, LEVEL, HP = 4, ATK = 6, DEF = 8, SPD = 10, ABILITY_1_LV = 22, ABILITY_1,
         LEVEL_MAX_TEXT = 30, ABILITY_TEXT);
    using Text = eSoulBoardWinodwText;

    void SetRootLayout(ResBase* res) override { m_ResBase = As<SBUnitWindowRes>(res); }
    GameUiObject* Window() override { return m_ResBase ? m_ResBase->m_UiRootObject.Get() : nullptr; }
    void ContInitStart() override {
        Window()->SetAddLayout("res_card_l", m_ResBase->m_UiCardObject);
        Window()->SetInOutLayer("root_m_soul_win_unit_set_mw_status_item");
        Window()->AfterClick(Late(this, &SBUnitWindowForm::Pressed));
        m_EndInitFlag = true;
    }
    void Open(const Step& step, eCanvasType canvasType);
    void Close() override {
        m_ResBase->m_CardLLayout->ShowModel(false);
        StatusWindowForm::Close();
    }

private:
    void Pressed(eUiBtnType type) {
        if (m_ActiveWindow && (type == eUiBtnType::Scr || type == eUiBtnType::Close)) Close();
    }
    void SetText(const Step& step, const OwnerChara& unit);
    void SetSkill(Type type, const OwnerChara& unit);
    Ptr<SBUnitWindowRes> m_ResBase;
};

void SBUnitWindowForm::Open(const Step& step, eCanvasType canvasType) {
    const auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(step.unitDbId);
    if (!card) return Close();
    auto& window = *Window();
    window.SetCanvasType(canvasType);
    window.SetInOutAnimInReq();
    GameSound::Instance()->PlaySeSys(eSeSys::LVUP_WINDOW);
    m_ResBase->m_CardLLayout->SetUnitDbId(step.unitDbId);
    m_ResBase->m_CardLLayout->ShowModel(true);
    SetText(step, *card->POwnerChara());
    m_ActiveWindow = true;
}

void SBUnitWindowForm::SetText(const Step& step, const OwnerChara& unit) {
    auto& window = *Window();
    const int32_t level = unit.Level(), awake = unit.AwakeNum(), limit = unit.LimitBreakNum();
    const bool raisesCap = step.type == Type::LIMIT_BREAK || step.type == Type::LEVEL_BREAK;
    const auto sized = [](const char* size, const std::string& text) {
        return std::string("<size=") + size + ">" + text + "</size>";
    };
    const std::string most = ToText(unit.LevelMax());
    window.SetText(
        Text::LEVEL,
        sized("28", "Lv.") +
            (step.addLevel > 0 ? sized("36", ComMes(common_WarningTextColor, {level})) + sized("28", "/" + most)
             : raisesCap       ? sized("28", ToText(level) + "/") + sized("36", ComMes(common_WarningTextColor, {most}))
                               : sized("36", ToText(level)) + sized("28", "/" + most)));
    for (auto [text, stat] : {std::pair<int32_t, int32_t>(Text::HP, ParamChara::HP),
                              {Text::ATK, ParamChara::ATTACK},
                              {Text::DEF, ParamChara::DEFENSE},
                              {Text::SPD, ParamChara::ACT_GAUGE_SPEED}}) {
        const int32_t after = unit.GetParamAddLevel(stat, level, awake, limit, true, true),
                      gain = after - unit.GetParamAddLevel(stat, level - step.addLevel, awake - step.addAwake,
                                                           limit - step.addLimit, true, true);
        window.SetText(text, gain > 0 ? ComMes(common_WarningTextColor, {after}) : ToText(after));
        window.SetLayerDisp("soul_gain_" + ToText(text), gain > 0);
        window.SetText(text + 1, gain > 0 ? "(" + ComMes(common_PlusNum, {gain}) + ")" : std::string());
    }

    const auto head = [&](int32_t title, const std::string& words) {
        window.SetText(Text::TITLE, ComMes(title));
        window.SetText(Text::LEVEL_MAX_TEXT, words);
    };
    const bool skill = step.type >= Type::OUGI && step.type <= Type::ABILITY_5;
    window.SetLayerDisp("set_m_soul_switch_03_get", skill);
    window.SetLayerDisp("anim_m_soul_status_fr_a", !skill && step.type != Type::NONE);
    switch (step.type) {
        case Type::LEVEL_UP:
            return head(2390, {});
        case Type::LEVEL_MAX:
            return head(2390, ComMes(limit < unit.GetMasterParam(ParamChara::LIMIT_BREAK_MAX)
                                         ? common_SoulBoradLevelMaxMessage01
                                         : common_SoulBoradLevelMaxMessage02));
        case Type::LIMIT_BREAK:
            return head(2403, ComMes(common_SoulBoradLimitBreakMessage, {unit.LevelMax()}));
        case Type::LEVEL_BREAK:
            return head(2027, ComMes(common_SoulBoardMessage044, {level}));
        default:
            head(2391, {});
            if (skill) SetSkill(step.type, unit);
    }
}

void SBUnitWindowForm::SetSkill(Type type, const OwnerChara& unit) {
    auto& window = *Window();
    const bool ougi = type == Type::OUGI;
    const int32_t slot = type <= Type::ABILITY_3 ? type - Type::ABILITY_1 : 0;
    const int32_t id = ougi ? unit.GetSkillParam(eSkillKind::OUGI, OwnerChara::SKILL_DATA_ID)
                            : unit.GetAbilityParam(slot, OwnerChara::ABILITY_DATA_ID),
                  level = ougi ? unit.GetSkillParam(eSkillKind::OUGI, OwnerChara::SKILL_LEVEL)
                               : unit.GetAbilityParam(slot, OwnerChara::ABILITY_LEVEL);
    const std::string name = id < 1 ? ComMes(common_ArenaGPToplayoutMsg13)
                             : ougi ? unit.GetSkillName(eSkillKind::OUGI)
                                    : unit.GetAbilityName(slot);
    window.SetTextureSlice("res_item_03", ougi ? "heat_mark" : "img_c_parts_ab_" + ToText(slot + 1));
    window.SetText(Text::ABILITY_1, id > 0 && level < 1 ? ComMes(common_NoneTextColor, {name}) : name);
    window.SetText(Text::ABILITY_1_LV, id < 1      ? std::string()
                                       : level < 1 ? ComMes(common_SoulBoardMessage018)
                                       : ougi      ? std::string()
                                              : ComMes(common_LevelNum, {ComMes(common_WarningTextColor, {level})}));
    const auto* ability = ougi ? nullptr : GameParam::GetAbilityFromDataIdOrNull(id);
    window.SetText(Text::ABILITY_TEXT, ability ? ability->GetContentText(1, false) : std::string());
}

// --- The menu

MenuSBUnitWindow::MenuSBUnitWindow() { m_Instance = this; }
MenuSBUnitWindow::~MenuSBUnitWindow() = default;
void MenuSBUnitWindow::Open(const Step& step, eCanvasType canvasType) {
    m_Shown = step, m_CanvasType = canvasType;
    RequestOpen();
}
void MenuSBUnitWindow::OpenForm() { m_Form->Open(m_Shown, m_CanvasType); }
