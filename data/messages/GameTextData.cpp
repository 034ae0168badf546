#include "data/messages/GameTextData.h"

std::string GameTextData::m_TermsOfServiceAddress = "https://localhost/setcid/?cid=&ref=rule";

std::string GameTextData::GetTextData(int32_t text_no, const TextArgs& args) {
#define TEXT(name, text) text,
    static constexpr const char* texts[] = {GAME_TEXTS(TEXT)};
#undef TEXT
    return text_no >= 0 && text_no < eTextNo::NUM ? FillText(texts[text_no], args) : "";
}

std::optional<std::string> GameTextData::GetErrorTextData(int32_t code, const TextArgs& args) {
#define ERROR_TEXT(number, text) \
    case number:                 \
        return FillText(text, args);
    switch (code) { GAME_ERROR_TEXTS(ERROR_TEXT) }
#undef ERROR_TEXT
    return std::nullopt;
}
