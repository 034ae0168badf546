#pragma once
#include "features/deck/DeckSave.h"
#include "net/commands/Raid.h"

// Saves the raid decks: the job for a screen, and the stack for one that is being left.
using MenuRaidOrgCorpsEditRaidCorpsCom = DeckSaveCom<NetRaidEditRaidCorps, DeckEditTypes::DeckEditType::RAID>;
using MenuRaidOrgCorpsEditRaidCorps = DeckSaveMenu<MenuRaidOrgCorpsEditRaidCorpsCom>;
using MenuRaidOrgCorpsEditRaidCorpsStack = DeckSaveStack<MenuRaidOrgCorpsEditRaidCorpsCom>;
