#pragma once
#include "net/CommandCom.h"
#include "net/commands/Character.h"

// Asks for one card of a player: New<CharacterGetCharacterListAccess>({userId, userCharacterId}, [](auto& command) { …
// }).
using CharacterGetCharacterListAccess = Access<NetCharacterGetCharacterList>;
