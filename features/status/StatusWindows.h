#pragma once
// The windows that tell all about a character, an item or a piece of equipment.
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusItem.h"
#include "features/status/MenuUiStatusUnit.h"
#include "features/status/SupportStatusMenu.h"
#include "framework/screen/MenuMan.h"
