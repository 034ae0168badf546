#pragma once
#include "data/messages/GameTexts.h"
#include "engine/base/Base.h"
#include "engine/base/TextArg.h"

// Texts that are needed before, or without, the downloaded message banks.
class GameTextData {
public:
#define TEXT_NO(name, text) name,
    ENUM(eTextNo, GAME_TEXTS(TEXT_NO) NUM);
#undef TEXT_NO

    static std::string GetTextData(int32_t text_no, const TextArgs& args = {});
    static std::optional<std::string> GetErrorTextData(int32_t code, const TextArgs& args = {});  // of a positive code

    static std::string m_TermsOfServiceAddress;
};
