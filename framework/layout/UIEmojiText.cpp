#include "framework/layout/UIEmojiText.h"

#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "engine/scene/ResourceStore.h"

namespace {
std::shared_ptr<UIEmojiTextData> s_Data;
std::optional<std::map<std::string, SpritePtr>> s_Sprites;
}  // namespace

std::shared_ptr<UIEmojiTextData> UIEmojiText::emojiData() {
    if (!s_Data) RegisterData(ResourceStore::Load(EMOJI_DATA_PATH).As<UIEmojiTextData>());
    return s_Data;
}
void UIEmojiText::RegisterData(std::shared_ptr<UIEmojiTextData> data) {
    s_Data = std::move(data);
    s_Sprites.emplace();
    for (auto& emoji : s_Data ? s_Data->list : decltype(s_Data->list)()) s_Sprites->emplace(emoji.key, emoji.sprite);
}
void UIEmojiText::UnregisterData() {
    s_Data = nullptr;
    s_Sprites.reset();
}
const std::map<std::string, SpritePtr>& UIEmojiText::dic() {
    if (!s_Sprites) emojiData();
    return *s_Sprites;
}

void UIEmojiText::SetText(std::string text) {
    CanvasText::SetText(ParseText(text));
    if (text.empty())
        HideOldEmojis(0);
    else
        m_ToPlace = true;
}

std::string UIEmojiText::ParseText(const std::string& text) {
    mEmojiInfoList.clear();
    auto from = ToUtf32(text);
    std::u32string shown;
    int32_t units = 0;
    for (size_t i = 0; i < from.size(); ++i) {
        if (from[i] == U'[' && from.size() - i >= EMOJI_CODE_LENGTH) {
            auto code = FromUtf32(from.substr(i, EMOJI_CODE_LENGTH));
            if (code.starts_with(EMOJI_START_CODE) && code.ends_with(EMOJI_END_CODE) && dic().contains(code)) {
                mEmojiInfoList.push_back({units++, code});
                shown += U'\u3000';
                i += EMOJI_CODE_LENGTH - 1;
                continue;
            }
        }
        shown += from[i];
        units += from[i] > 0xffff ? 2 : 1;
    }
    return FromUtf32(shown);
}

void UIEmojiText::HideOldEmojis(int32_t start) {
    for (int32_t i = start; i < Owner()->ChildCount(); ++i) Owner()->Child(i)->SetActive(false);
}

void UIEmojiText::LateUpdate() {
    if (std::exchange(m_ToPlace, false)) PlaceImages();
}

void UIEmojiText::PlaceImages() {
    int32_t placed = 0;
    float size = float(Style().m_BestFit ? Layout().UsedSize() : FontSize());
    for (auto& info : mEmojiInfoList) {
        const TextCharacter* character = nullptr;
        for (auto& each : Layout().Characters())
            if (each.position == info.textPosition) character = &each;
        if (!character) continue;  // clipped
        auto* object = Owner()->Child(placed);
        if (!object) {
            object = SceneObject::CreateRect("EmojiObject", Owner());
            object->Add<ImageEx>()->SetRaycastTarget(false);
        }
        ++placed;
        object->SetActive(true);
        object->GetRect()->SetSize({size, size});
        object->SetLocalPosition(character->box.Center());
        object->GetOrAdd<ImageEx>()->SetSprite(dic().at(info.key));
    }
    HideOldEmojis(placed);
}
