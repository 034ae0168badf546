#pragma once
#include "engine/base/Base.h"
#include "engine/base/Math.h"

// A scrolling column of buttons, one a scene. Its owner draws it and loads the scene that was chosen.
class DebugMenu {
public:
    struct Item {
        ENUM(Type, Menu, Back, Span);  // a scene; a button that chooses nothing; a gap
        Item(std::string name, std::string scene, Type itemType = Type::Menu)
            : ItemType(itemType), Name(std::move(name)), Scene(std::move(scene)) {}
        Item(std::string name, Type type) : ItemType(type), Name(std::move(name)) {}
        Type ItemType;
        std::string Name, Scene;
    };
    // Units of the base screen.
    static constexpr float BUTTON_START_X = 50, BUTTON_START_Y = 50, BUTTON_WIDTH = 200, BUTTON_HEIGHT = 100,
                           BUTTON_SPAN = 10;

    explicit DebugMenu(std::string name = "Unknown");
    virtual ~DebugMenu() = default;
    void Add(const std::string& title, const std::string& scene, const std::vector<std::string>& sceneParams = {});
    void Add(const std::string& title, Item::Type itemType);
    std::string GetNextSceneName() const { return mChooseItem < 0 ? "" : mList[mChooseItem].Scene; }
    virtual void Update() {}
    virtual bool OnGUI();  // draws; true when a button was pressed

    std::string mName;
    Vec2 mScrollPosition;
    Rect mViewRect, mPositionRect, mLabelRect;
    std::vector<Item> MenuList;  // the owner's

private:
    void UpdateView();
    int32_t mChooseItem = -1;
    std::vector<Item> mList;
};

class DebugTestMenu : public DebugMenu {
public:
    DebugTestMenu() : DebugMenu("Test") {}
    int32_t mTest = 0;
};
