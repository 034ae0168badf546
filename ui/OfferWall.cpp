#include "ui/OfferWall.h"

#include "data/messages/GameTextData.h"
#include "framework/screen/MenuMan.h"
#include "net/GameAddress.h"
#include "ui/Ask.h"
#include "ui/WebViewLayoutStack.h"

void OfferWall::Open() {
    const std::string address = GameAddress::NoahWebURL();
    if (!address.starts_with("https://")) return Tell(GameTextData::GetTextData(GameTextData::eTextNo::OFFER_WALL_NONE));
    MenuMan::MenuStackPush(New<WebViewLayoutStack>("", address, false, false));
}
