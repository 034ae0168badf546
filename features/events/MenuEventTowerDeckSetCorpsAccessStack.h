#pragma once
#include "features/deck/DeckSave.h"
#include "net/commands/Tower.h"

// Saves the decks of the tower event: the job for a screen, and the stack for one that is being left.
using TowerDeckEditSetCorpsCom = DeckSaveCom<NetTowerEditTowerCorps, DeckEditTypes::DeckEditType::TOWER>;
using MenuEventTowerDeckSetCorpsAccess = DeckSaveMenu<TowerDeckEditSetCorpsCom>;
using MenuEventTowerDeckSetCorpsAccessStack = DeckSaveStack<TowerDeckEditSetCorpsCom>;
