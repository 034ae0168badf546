#include "features/dispatch/DispatchRes.h"

#include <algorithm>

#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/ParamArea.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/dispatch/DispatchTown.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"

using On = GameUiObject::eCanvasType;
using Anchor = GameUiObject::AnchorPosition;

namespace {
constexpr PartRow STORE{"m_travel/sub_m_travel_tenant", nullptr, On::NONE};
constexpr PartRow PARTS[] = {
    {"m_travel/root_m_travel_sel_tenant_cl", "root_m_travel_sel_tenant_cl_set_m_travel_sel_tenant_l", On::TOP, false,
     Anchor::LEFT_CENTER},
    {"m_travel/root_m_travel_sel_tenant_cr", "root_m_travel_sel_tenant_cr_set_m_travel_sel_tenant_r", On::TOP, false,
     Anchor::RIGHT_CENTER},
    STORE,
    STORE,
    STORE,
    STORE};
static_assert(std::size(PARTS) == DispatchRes::STORES + DispatchTown::STORES);

constexpr const char* FOLDER = "Layout/m_travel/";
template <class Card>
void Make(std::vector<Ptr<Card>>& cards, int32_t count) {
    for (int32_t i = 0; i < count; ++i) cards.emplace_back(New<Card>())->SetLayout();
}
}  // namespace

DispatchRes::DispatchRes() : PartsRes(PARTS), m_Event(GameUser::Town().IsOpenEvent()) {}

bool DispatchRes::IsSliding() const {
    return m_AreaSelectLayout->ChkLayerAnimePlayingSibling(AreaView(1)) ||
           std::ranges::any_of(std::initializer_list<int>{LEFT, RIGHT}, [this](int half) {
               return (*this)[static_cast<size_t>(half)].ChkLayerAnimePlayingSibling(PARTS[half].way);
           });
}

std::string DispatchRes::AreaView(int32_t panel) const {
    return (m_Event ? "root_m_travel_sel_area_5_sub_m_travel_area_" : "root_m_travel_sel_area_sub_m_travel_area_") +
           ToTextPadded(panel, 2);
}

void DispatchRes::ContLoad() {
    PartsRes::ContLoad();
    const std::string folder = FOLDER;
    m_AreaSelectLayout =
        CreateUI(folder + (m_Event ? "root_m_travel_sel_area_5_layout_root" : "root_m_travel_sel_area_layout_root"),
                 On::TOP, true);
    if (m_Event)
        m_AreaEventInfoLayout =
            CreateUI(folder + "root_m_travel_sel_area_tr_layout_root", On::TOP, true, Anchor::RIGHT_TOP);
    for (size_t i = 0; i < DispatchTown::Areas().size(); ++i) {
        m_AreaPanel.push_back(CreateUI(folder + "sub_m_travel_area_layout_root", On::NONE));
        _boostVipRes.push_back(CreateUI("Layout/c_parts/sub_c_parts_boost_vip_layout_root", On::NONE));
    }
    Make(m_CardLayout, DispatchTown::MEMBERS);
    Make(m_TenantItem, TENANT_ITEM_NUM);
}
bool DispatchRes::IsResReady() { return PartsRes::IsResReady() && AllReady(m_CardLayout) && AllReady(m_TenantItem); }
void DispatchRes::ContInit() {
    PartsRes::ContInit();
    m_AreaSelectLayout->SetInOutLayer(AreaView(1));
    for (size_t i = 0; i < m_AreaPanel.size(); ++i)
        m_AreaSelectLayout->SetAddView(m_AreaPanel[i], AreaView(static_cast<int32_t>(i) + 1));
    if (m_AreaEventInfoLayout) m_AreaEventInfoLayout->SetInOutLayer("root_m_travel_sel_area_tr_con_btn_00");
    for (int32_t i = 0; i < DispatchTown::STORES; ++i)
        (*this)[RIGHT].SetAddView(&Store(i), "sw_set_m_travel_unit_02_a_sub_m_travel_tenant_" + ToTextPadded(i + 1, 2));
    for (size_t i = 0; i < m_CardLayout.size(); ++i)
        (*this)[RIGHT].SetAddView(
            m_CardLayout[i]->RootLayout(), "sw_temp_res_card_i_res_card_i",
            "sw_set_m_travel_unit_01_temp_res_card_i_" + ToTextPadded(static_cast<int32_t>(i) + 1, 2));
    Move("st_out", "st_out");
}
void DispatchRes::Destroy() {
    UtilGame::SafeReleaseArray(m_CardLayout);
    UtilGame::SafeReleaseArray(m_TenantItem);
    PartsRes::Destroy();
    m_AreaPanel.clear(), _boostVipRes.clear();
}

Ptr<UiDLTexture> ShowBuilding(GameUiObject& ui, int32_t area, bool large) {
    const int32_t picture = GameParam::GetAreaFromDataId(area)->GetParam(ParamArea::PICTURE_ID);
    auto texture = New<UiDLTexture>();
    texture->LoadAsync("res_building_a_" + ToTextPadded(picture, 4) + (large ? "_l_set" : "_set"),
                       Late(&ui, [&ui, large](UiDLTexture* loaded) {
                           auto* image = ui.GetRawImageEx(large ? "res_building_a_l" : "res_building_a");
                           if (!image) return;
                           loaded->GetTextureData(image);
                           image->SetUvRect(UiDLTexture::UV_RECT_DEFAULT);
                       }));
    return texture;
}
