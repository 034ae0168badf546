#include "features/events/SpecialCharaWindow.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/util/AllReady.h"
#include "net/CommandCom.h"
#include "presentation/CardILayout.h"

using Menu = SpecialCharaWindowMenu;
using Type = Menu::eSpecialEventType;

// --- What the window tells

std::vector<Menu::SpecialInfo> Menu::InitSpecialInfo(const NetCharacterGetSpecialEffect::DecodeData& reply,
                                                     int32_t eventType, int32_t eventId) {
    constexpr int32_t SERVERS[] = {101, 106, 201, 104, 107, 103, 108};
    const bool two = eventType == Type::LevelUp || eventType == Type::Circle;
    std::vector<SpecialInfo> groups(two ? 2 : 1);
    for (auto& effect : reply.specialEffectList) {
        if (effect.eventType != SERVERS[eventType] || effect.eventId != eventId) continue;
        for (auto& chara : effect.specialEffectCharaList) {
            if (chara.awaken < 0 || chara.awaken >= static_cast<int32_t>(REWARD_LEVEL_MAX)) continue;
            const int32_t counts[] = {chara.addCount1, chara.addCount2};
            for (size_t g = 0; g < groups.size(); ++g) {
                auto& list = groups[g].m_CharaInfoList;
                auto found = std::ranges::find(list, chara.mCharacterId, &CharaInfo::m_CharaId);
                if (found == list.end()) found = list.insert(found, {chara.mCharacterId, {}});
                found->m_AddCountBuf[static_cast<size_t>(chara.awaken)] = counts[g];
            }
        }
    }
    const bool value = two || eventType == Type::IN_ADVANCE_QUEST || eventType == Type::ScoutArena;
    for (auto& group : groups) {
        group.m_ValueType = value ? eSpecialValueType::Value : eSpecialValueType::Percent;
        std::ranges::sort(group.m_CharaInfoList, [](auto& a, auto& b) {
            const auto order = std::lexicographical_compare_three_way(a.m_AddCountBuf.rbegin(), a.m_AddCountBuf.rend(),
                                                                      b.m_AddCountBuf.rbegin(), b.m_AddCountBuf.rend());
            return order != 0 ? order > 0 : a.m_CharaId > b.m_CharaId;
        });
    }
    return groups;
}

// A percentage is told as the factor that it makes: 50 is 1.5 times.
std::string Menu::ValueText(int32_t valueType, int32_t value) {
    if (valueType == eSpecialValueType::Value) return UiMes(ui_SpecialPlus, {value});
    const int32_t all = value + 100, rest = all % 100;
    return UiMes(ui_SpecialTimes, {all / 100, rest % 10 == 0 ? ToText(rest / 10) : ToTextPadded(rest, 2)});
}

// --- The window

namespace {
struct Texts {
    int32_t info, note, captions[2];  // -1: none
};
Texts TextsOf(int32_t eventType) {
    switch (eventType) {
        case Type::LevelUp:
            return {379, 393, {382, 383}};
        case Type::Circle:
            return {380, 394, {384, 385}};
        case Type::IN_ADVANCE_QUEST:
            return {456, 458, {457, -1}};
        case Type::Tower:
            return {559, -1, {558, 387}};
        case Type::Scratch:
            return {564, -1, {565, 387}};
        case Type::ScoutArena:
            return {580, -1, {581, 387}};
        default:
            return {381, -1, {386, 387}};
    }
}

class SpecialCharaWindowForm : public HomeWindowForm {
public:
    using Groups = std::vector<Menu::SpecialInfo>;
    SpecialCharaWindowForm(int32_t eventType, Groups groups)
        : HomeWindowForm(Layouts(groups)), m_Texts(TextsOf(eventType)), m_Groups(std::move(groups)) {}
    void ContRelease() override {
        for (auto& card : std::exchange(m_Cards, {})) card->ReleaseLayout();
        HomeWindowForm::ContRelease();
    }

private:
    static std::vector<std::string> Layouts(const Groups& groups) {
        const std::string name = "m_gacha/sub_m_gacha_dtl_";
        std::vector<std::string> all{"m_gacha/root_m_gacha_dtl", name + "03"};
        for (auto& group : groups) {
            all.push_back(name + "04");
            all.push_back(name + "01_2");
            all.insert(all.end(), group.m_CharaInfoList.size(), name + "02_2");
        }
        all.push_back(name + "03");
        return all;
    }
    void Add(GameUiObject& part) const {
        const Vec2 size = UiScrollCell::SizeOf(&part);
        part.SetActive(true);
        ScrollSupport()->AddViewV(part.Root(), size.x, size.y);
    }
    void Fill() override {
        size_t next = 1;
        Window().SetText(0, UiMes(ui_SpecialChara_Title));
        Part(next).SetText(0, UiMes(m_Texts.info));
        Add(Part(next++));
        for (size_t g = 0; g < m_Groups.size(); ++g) {
            Part(next).SetText(0, m_Texts.captions[g] < 0 ? "" : UiMes(m_Texts.captions[g]));
            Add(Part(next++));
            auto& head = Part(next++);
            head.SetText(0, UiMes(ui_SpecialChara));
            head.SetText(1, UiMes(ui_SpecialFirst));
            for (int32_t step = 1; step < static_cast<int32_t>(Menu::REWARD_LEVEL_MAX); ++step)
                head.SetText(step + 1, UiMes(ui_SpecialAwakening, {step}));
            Add(head);
            for (auto& chara : m_Groups[g].m_CharaInfoList) Add(FillCell(Part(next++), chara, m_Groups[g].m_ValueType));
        }
        if (m_Texts.note >= 0) {
            Part(next).SetText(0, UiMes(m_Texts.note));
            Add(Part(next));
        }
        ScrollSupport()->EndAddView();
    }
    bool IsFilled() const override { return AllReady(m_Cards); }
    void FillList() override {
        for (size_t i = 0; i < m_Cards.size(); ++i) {
            m_Cells[i]->SetAddLayout("res_card_i", m_Cards[i]->RootLayout());
            m_Cards[i]->SetBoostIconDispFlg(true);
            m_Cards[i]->SetUnitId(m_CharaIds[i]);
            m_Cards[i]->SetRaycastTarget(false);
        }
    }
    GameUiObject& FillCell(GameUiObject& cell, const Menu::CharaInfo& info, int32_t valueType) {
        auto card = New<CardILayout>();
        card->SetLayout();
        m_Cards.push_back(card), m_Cells.emplace_back(&cell), m_CharaIds.push_back(info.m_CharaId);
        if (auto* chara = GameParam::GetCharaFromDataIdOrNull(info.m_CharaId)) {
            const bool titled = chara->m_TitleName != "0" && !chara->m_TitleName.empty();
            auto* person = chara->GetPerson();
            const std::string name = person ? person->GetFullName() : chara->GetCardName();
            cell.SetText(0, titled ? chara->m_TitleName : "");
            cell.SetText(1, titled ? name : "");
            cell.SetText(2, titled ? "" : name);
        }
        for (size_t step = 0; step < Menu::REWARD_LEVEL_MAX; ++step)
            cell.SetText(3 + static_cast<int32_t>(step), Menu::ValueText(valueType, info.m_AddCountBuf[step]));
        return cell;
    }

    const Texts m_Texts;
    const Groups m_Groups;
    std::vector<Ptr<CardILayout>> m_Cards;
    std::vector<Ref<GameUiObject>> m_Cells;  // for each of the cards
    std::vector<int32_t> m_CharaIds;
};
}  // namespace

void SpecialCharaWindowMenuStack::ComInsert() {
    ComCreate<CommandCom<NetCharacterGetSpecialEffect>>()->onSucceeded =
        Late(this, [this](NetCharacterGetSpecialEffect::DecodeData& reply) { m_NetGetSpecialEffectData = reply; });
}
Ptr<HomeWindowForm> SpecialCharaWindowMenuStack::CreateForm() {
    return New<SpecialCharaWindowForm>(m_EventType,
                                       Menu::InitSpecialInfo(m_NetGetSpecialEffectData, m_EventType, m_EventId));
}
