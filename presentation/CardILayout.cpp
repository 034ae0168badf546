#include "presentation/CardILayout.h"

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "ui/GameUiObject.h"

void CardILayout::SetLayout(Ptr<GameUiObject> obj) {
    m_RootLayout = obj ? obj : GameUiObject::Create(LAYOUT_PATH, GameUiObject::eCanvasType::NONE);
}
bool CardILayout::GetIsReadyLayout() const { return m_RootLayout && m_RootLayout->ChkInitLayout(); }
void CardILayout::ReleaseLayout() {
    if (auto released = std::exchange(m_RootLayout, nullptr)) released->SetRelease();
}
void CardILayout::SetUnitId(int32_t id, eDispLeaderType, bool) {
    NotBuilt("CardILayout: the character's rank, level and marks");
    auto* chara = GameParam::GetCharaFromDataIdOrNull(id);
    if (!m_RootLayout || !chara) return;
    LayoutCache::GetIconChara(chara->GetSpineNo(), m_RootLayout->GetRawImageEx("res_card_i"));
}
