#pragma once
#include "engine/base/Base.h"

// The filter for names and texts that the player types.
class GameNgWord {
public:
    ENUM(eResult, OK, NO_INPUT, NG_WORD, NG_NAME, SPACE, SURROGATE_CHARA, NUM);
    ENUM(eSearchType, ALL, CHECK_NAME, NONE);

    static void InitStart();  // reads the word banks

    // Both hand the masked text back.
    static eResult ChkNgWord(std::string& text1, eSearchType type);
    static eResult ChkChatNgWord(std::string& text1);

    static std::string ChkSurrogate(const std::string& text, const std::string& replace);
    static bool ChkSpaceOnly(const std::string& text);
    static bool ChkPassword(const std::string& text);  // the form only; its length is the caller's matter
    static std::string DeletaSurrogateWord(const std::string& inputWord);
    static bool IsCharEmoji(char16_t ch);
    static void ChkRichTag(std::string& text);
    static std::string ConvKatakana(const std::string& source);
    static std::vector<std::string> CreateNgWord(int32_t msgType, int32_t startPos, int32_t endPos);

    static int32_t m_NgWordNum, m_NgNameWordNum, m_NgChatWordNum;
    static std::vector<std::string> m_NgList, m_ChatNgList;
};
