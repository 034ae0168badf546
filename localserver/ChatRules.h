#pragma once
#include "localserver/GameServer.h"

// The rooms of the chat. What others say in them are the samples of server/Msg, each with its `room`, the newest first;
// what the player says, and his phrases and favourite stamps, are kept with his state.
std::map<std::string, GameServer::Rule> WithChatRules(std::map<std::string, GameServer::Rule> rules);
