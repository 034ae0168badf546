#pragma once
#include <map>

#include "engine/canvas/CanvasText.h"

struct Sprite;
using SpritePtr = std::shared_ptr<const Sprite>;

// The small pictures that a text can hold, by their codes of seven characters: "[{*" one character "*}]".
struct UIEmojiTextData {
    struct EmojiData {
        std::string key;
        SpritePtr sprite;
    };
    std::vector<EmojiData> list;
};

// A text in which known codes show as pictures: each becomes a full-width space with an image over it.
class UIEmojiText : public CanvasText {
public:
    static constexpr const char* EMOJI_DATA_PATH = "UIEmojiTextData/UIEmojiTextData";
    static constexpr int32_t EMOJI_CODE_LENGTH = 7;
    static constexpr std::string_view EMOJI_START_CODE = "[{*", EMOJI_END_CODE = "*}]";

    struct EmojiInfo {
        int32_t textPosition;  // of the placeholder, in 16-bit units
        std::string key;
    };
    std::vector<EmojiInfo> mEmojiInfoList;

    static std::shared_ptr<UIEmojiTextData> emojiData();  // the shipped one unless another was registered
    static void RegisterData(std::shared_ptr<UIEmojiTextData> data);
    static void UnregisterData();
    static const std::map<std::string, SpritePtr>& dic();

    void SetText(std::string text) override;
    void HideOldEmojis(int32_t start);
    void LateUpdate() override;

private:
    std::string ParseText(const std::string& text);
    void PlaceImages();
    bool m_ToPlace = false;
};
