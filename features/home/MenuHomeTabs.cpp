#include "features/home/MenuHomeTabs.h"

#include "scenes/SceneHome.h"
#include "ui/UiButtonTypes.h"

void MenuHomeTabs::OnButton(int32_t type) {
    using Tab = SceneHome::SceneTab;
    constexpr Tab TABS[] = {Tab::SCENE_QUEST,   Tab::SCENE_GUILD,   Tab::SCENE_GACHA,
                            Tab::SCENE_SHOP,    Tab::SCENE_FRIEND,  Tab::SCENE_DECK_EDIT,
                            Tab::SCENE_PRESENT, Tab::SCENE_MISSION, Tab::SCENE_CONFIG};
    int32_t place = type - eUiBtnType::Btn00;
    if (place >= 0 && place < static_cast<int32_t>(std::size(TABS))) SceneHome::Transition(TABS[place]);
}
