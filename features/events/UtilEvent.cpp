#include "features/events/UtilEvent.h"

#include "framework/screen/MenuMan.h"
#include "story/MenuTutoPictureStack.h"

void UtilEvent::ShowTutorialWindow(std::vector<std::string> images, int32_t urlType) {
    std::erase(images, "");
    if (images.empty()) return;
    MenuMan::MenuStackPush(urlType < 0 ? New<MenuTutoPictureStack>(std::move(images))
                                       : New<MenuTutoPictureStack>(std::move(images), urlType));
}
