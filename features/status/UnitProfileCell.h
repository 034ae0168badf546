#pragma once
#include "ui/UiScrollListBase.h"

class MenuUiStatusUnitForm;

// A row of the character window's voices: up to three buttons. Its list hands it the form as the option
// (MenuUiStatusUnitForm*) and rows as items (UnitProfileCell::Row).
class UnitProfileCell : public UiScrollCell {
public:
    struct sVoiceParam {
        int32_t Category = 0;       // MenuUiStatusUnitForm::eVoiceCategory
        std::string Name;           // the cue's
        Ptr<GameUiObject> TextObj;  // the title above the first row of a category
    };
    using Row = std::shared_ptr<const std::vector<sVoiceParam>>;
    static constexpr float CATEGORY_HEIGHT = 30;
    static constexpr int32_t PROFILE_VOICE = 2;  // the slot of GameSound

    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void StartInAnim();
    void ConfBtn(int32_t no1);                 // again when the voices are there
    void ShowSpeaker(size_t no1, bool shown);  // the mark of a voice that is heard

private:
    void SetCallbackVoicePlay(size_t no1);
    Ref<MenuUiStatusUnitForm> m_MenuUiStatusUnitForm;
    Row m_param;
};
