#include "features/deck/SallyWindow.h"

#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "data/player/TowerBoost.h"
#include "engine/base/Number.h"
#include "features/deck/MenuDeckEditStack.h"
#include "features/raid/UtilRaid.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardILayoutForm.h"
#include "scenes/SceneHome.h"
#include "ui/home/HeaderAndBar.h"

using Line = CardILayoutBase::eDispStatusType;

SallyWindowForm::SallyWindowForm(const Look& look)
    : HomeWindowForm({look.layout}, {}, PoolType::Resident), m_Look(look) {
    for (size_t i = 0; i < m_Cards.size(); ++i) {
        m_Faces[i] = GameUiObject::Create(CardILayoutBase::LAYOUT_PATH, GameUiObject::eCanvasType::NONE);
        m_Cards[i] = New<CardILayoutForm>();
        m_Cards[i]->SetLayout(m_Faces[i]);
        m_Cards[i]->SetTouchCharaStatusOpen(true);
    }
}
void SallyWindowForm::ContRelease() {
    for (auto& card : m_Cards)
        if (auto released = std::exchange(card, nullptr)) released->Destroy();
    for (auto& face : m_Faces) UtilGame::SafeRelease(face);
    HomeWindowForm::ContRelease();
}

void SallyWindowForm::Fill() {
    for (size_t i = 0; i < m_Faces.size(); ++i)
        Window().SetAddLayout(m_Look.place + ToTextPadded(static_cast<int32_t>(i), 2), m_Faces[i]);
}
bool SallyWindowForm::IsFilled() const { return AllReady(m_Cards); }

void SallyWindowForm::RenewCorps() {
    auto& window = Window();
    DeckEditCorps corps = Corps();
    const bool tower = m_Look.type == DeckEditType::TOWER;
    window.SetText(m_Look.name, *corps.m_CorpsName);
    window.SetText(m_Look.power, UtilGame::GetNumberMsgComma(corps.Recount()));
    window.SetText(m_Look.leader, "");
    bool first = true;
    for (int32_t place = 0; place < 5; ++place) {
        auto& card = *m_Cards[static_cast<size_t>(place)];
        auto* unit = corps.Card(place);
        window.SetText(m_Look.costs + place, unit ? ToText(unit->POwnerChara()->GetCharaCost()) : "");
        if (!unit) {
            card.m_UnitDbid = card.m_UnitId = -1;
            card.NoSetUnit();
            continue;
        }
        if (std::exchange(first, false)) {
            std::string ability = unit->GetLeaderAbilityContentTextCut(25);
            if (ability.ends_with('\n')) ability.pop_back();  // an empty line would only make it smaller
            window.SetText(m_Look.leader, ability);
        }
        TowerBoost boost(tower, unit);
        const Line line = tower && unit->m_IsBoostedStatus ? Line::LEVEL_TOWER_BOOST : Line::LEVEL;
        card.SetUnitDbid(corps.Id(place));
        card.SetDispType(line);
        line == Line::LEVEL ? card.SetLvTextureRender(true) : card.SetLvTextureRenderTowerBoost(true);
    }
    for (int32_t start : m_Look.starts) window.SetButtonForceOff(static_cast<eUiBtnType>(start), corps.Card(0));
}

void SallyWindowForm::TurnCorps(int32_t by) {
    int32_t& chosen = DeckEditCorps::SelectNo(m_Look.type);
    chosen = (chosen + by + DeckEditCorps::CORPS_LIST_MAX) % DeckEditCorps::CORPS_LIST_MAX;
    RenewCorps();
}

// --- The corps screen takes the place of all below it

void SallyWindowForm::EditCorps() {
    SetActive(false);
    UtilRaid::Covered(Late(this, [this] {
        SceneHome::SetNowSceneArgment({});
        MenuMan::MenuStackPush(New<MenuDeckEditStack>(New<MenuDeckEditStack::Use>(m_Look.type)));
        m_CorpsHeaderBack.Set(Late(this, &SallyWindowForm::CorpsEdited));
        m_CorpsBackKey.Set([] { HomeResource::Instance()->ActPrevBotton(); });  // else it is this window's
    }));
}
void SallyWindowForm::CorpsEdited() {
    UtilRaid::Covered(Late(this, [this] {
        m_CorpsBackKey.Clear();
        m_CorpsHeaderBack.Clear();
        if (auto stack = MenuMan::FindStackType<MenuDeckEditStack>()) MenuMan::MenuStackPop(stack);
        SetActive(true);
    }));
}
