// Stand-ins until the options and messages are there; theirs win.
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"

#define PENDING __attribute__((weak))
PENDING std::string GameOption::m_UuidData, GameOption::m_CustomerUrl, GameOption::m_CustomerCidUrl,
    GameOption::m_OfficialSiteUrl, GameOption::m_TermsServiceUrl, GameOption::m_PrivacyPolicyUrl;
PENDING GameOption::TextMap GameOption::m_AppUrlTable, GameOption::m_DataUrlTable, GameOption::m_WsUrlTable;
PENDING std::string GameMessage::GetComErrorCodeMes(int32_t, const TextArgs&) {
    NotBuilt("GameMessage::GetComErrorCodeMes");
    return {};
}
