#include "features/gacha/GachaTabs.h"

#include <algorithm>
#include <cmath>

#include "assets/GameSound.h"
#include "engine/base/Late.h"
#include "engine/canvas/ScrollArea.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

using Types = MenuGacha2Types;

namespace {
class GachaTabListCell : public UiScrollCell {
public:
    struct GachaArgument {
        Ref<GachaPictures> pictures;
    };
    static constexpr const char* PATH = "Layout/m_gacha/sub_m_gacha_menu_layout_root";

    void Create(const ScrollValue& option) override {
        m_Pictures = option.Get<GachaArgument>()->pictures;
        m_UiObject = CreateUi(PATH);
    }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        const auto* tab = item.Get<Types::sTabCellData>();
        if (!tab) return;
        m_Index = tab->index;
        const auto& lineup = *tab->gachaData;
        auto picture = m_Pictures ? m_Pictures->Get("res_mtrl_gacha_btn_" + lineup.BannerImageId() + ".png") : nullptr;
        for (const char* part : {"btn", "btn_ef"})
            if (picture) m_UiObject->SetTextureChange("layer", picture, part);
        m_UiObject->SetText(0, picture ? "" : lineup.gachaName);
        m_UiObject->SetLayerDisp("sub_m_gacha_menu_img_m_gacha_btn_ef", lineup.selectFlg);
        m_UiObject->SetLayerAnime("sub_m_gacha_menu_img_m_gacha_btn_ef", "s_00", "e_00", true);
        m_UiObject->SetActive(true);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }
    void SetClickEvent(ClickEvent onClick) override {
        m_UiObject->OnClick(Late(this, [this, onClick] { onClick(m_Index); }));
        if (auto* button = m_UiObject->GetButton(eUiBtnType::Btn00)) button->SetOnClickSeReq(-1);
    }

private:
    Ref<GachaPictures> m_Pictures;
    int32_t m_Index = 0;
};
}  // namespace

GachaTabs::Lineups GachaTabs::Listed(const Lineups& all) {
    Lineups listed;
    bool bags = false;
    for (auto& lineup : all) {
        const int32_t kind = lineup->gachaKind;
        if (kind < 0 || kind > Types::eGachaType::UNREGISTED || kind == Types::eGachaType::GACHA_VIP) continue;
        if (Types::IsStepUp(kind) && lineup->execFlg != 1) continue;
        if (kind == Types::eGachaType::LIMIT && (bags || lineup->execCount >= lineup->maxCount)) continue;
        bags |= kind == Types::eGachaType::LIMIT;
        listed.push_back(lineup);
    }
    return listed;
}

GachaTabs::Places GachaTabs::Around(int32_t selected, int32_t count) {
    Places places{};
    for (int32_t i = 0; count > 0 && i < TAB_MAX; ++i) {
        const int32_t away = (selected + i - TAB_CENTER_NUM) % count;
        places[static_cast<size_t>(i)] = away < 0 ? away + count : away;
    }
    return places;
}

void GachaTabs::Setup(GameUiObject& ui, Lineups lineups, int32_t selected, GachaPictures* pictures) {
    m_Lineups = std::move(lineups);
    m_Selected = static_cast<size_t>(selected);
    m_Pictures = pictures;
    m_Lineups[m_Selected]->selectFlg = true;
    m_List = UiScrollList::Create(ui.UguiRuntime(), ui.UiBase()->ScrollSp(), UiScrollList::eDirection::H);
    m_List->Initialize<GachaTabListCell>(TAB_OBJ_NUM, 1, 0, 0, 0, 0, GachaTabListCell::GachaArgument{pictures});
}

float GachaTabs::CellWidth() const { return m_List->Cells().front()->GetSize().x; }
float GachaTabs::Offset() const {
    const float rest = CellWidth() * TAB_MAX - m_List->ScrollSupport()->RangeSize().x;
    return m_List->ScrollRect()->NormalizedPosition().x * rest;
}
void GachaTabs::SetOffset(float offset) {
    const float rest = CellWidth() * TAB_MAX - m_List->ScrollSupport()->RangeSize().x;
    m_List->ScrollRect()->StopMovement();
    m_List->ScrollRect()->SetNormalizedPosition({rest > 0 ? offset / rest : 0, 1});
}

void GachaTabs::Lay() {
    m_TabIndexList = Around(static_cast<int32_t>(m_Selected), static_cast<int32_t>(m_Lineups.size()));
    SetOffset(CellWidth() * TAB_CENTER_NUM - TAB_SCROLL_MARGINE);
    m_List->ForceUpdateCells();
}

void GachaTabs::SelectTab(int32_t place) {
    if (m_TabScrollState != eTabScrollState::IDLE) return;
    m_Lineups[m_Selected]->selectFlg = false;
    m_Selected = static_cast<size_t>(m_TabIndexList[static_cast<size_t>(std::clamp(place, 0, TAB_MAX - 1))]);
    m_Lineups[m_Selected]->selectFlg = true;
    m_Goal = CellWidth() * static_cast<float>(place) - TAB_SCROLL_MARGINE;
    m_TabScrollState = eTabScrollState::UPDATE;
    m_IsTabScroll = false;
    if (Changed) Changed();
}

bool GachaTabs::Cont() {
    if (!m_List) return false;
    m_List->SetEnableScrollH(m_Active || m_TabScrollState != eTabScrollState::IDLE);  // what slides comes to its end
    auto& area = *m_List->ScrollRect();
    switch (m_TabScrollState) {
        case eTabScrollState::LOAD:
            if (!m_List->ContLoadMain()) return false;
            m_TabIndexList = Around(static_cast<int32_t>(m_Selected), static_cast<int32_t>(m_Lineups.size()));
            m_List->SetItemList(TAB_MAX,
                                Late(this,
                                     [this](int32_t i) -> ScrollValue {
                                         const auto which = static_cast<size_t>(m_TabIndexList[static_cast<size_t>(i)]);
                                         return Types::sTabCellData{i, m_Lineups[which]};
                                     }),
                                true);
            m_List->SetEnableScrollV(false);
            m_List->SetScrollSensitivity(0);
            if (auto* bar = area.m_HorizontalBar.Get()) bar->Owner()->SetActive(false);  // it has no end
            m_List->SetOnClickEevnt(Late(this, [this](const ScrollValue& place) {
                if (m_Active) SelectTab(*place.Get<int32_t>());
            }));
            Lay();
            m_TabScrollState = eTabScrollState::UPDATE_END;
            m_ScrollEndCount = 0;
            break;
        case eTabScrollState::UPDATE:
            if (const float way = m_Goal - Offset(); std::abs(way) > TAB_SCROLL_ALLOWABLE_VALUE) {
                SetOffset(Offset() + way * TAB_SCROLL_RATE);
                break;
            }
            Lay();
            GameSound::Instance()->PlaySeSys(eSeSys::KAIWA_DEC);
            m_TabScrollState = eTabScrollState::UPDATE_END;
            m_ScrollEndCount = 0;
            break;
        case eTabScrollState::UPDATE_END:
            if (++m_ScrollEndCount >= TAB_SCROLL_END_WAIT) m_TabScrollState = eTabScrollState::IDLE;
            break;
        default:
            if (area.IsDragging()) {
                m_IsTabScroll = true;
            } else if (std::exchange(m_IsTabScroll, false)) {
                SelectTab(static_cast<int32_t>(std::lround((Offset() + TAB_SCROLL_MARGINE) / CellWidth())));
            }
            break;
    }
    return m_TabScrollState == eTabScrollState::IDLE;
}

void GachaTabs::Release() {
    if (auto list = std::exchange(m_List, nullptr)) list->ContReleaseMain();
}
