#pragma once
#include "features/legion/LegionCollectionMenu.h"
#include "ui/home/HomeWindow.h"

class CardItemLayout;

// The window about a thing of the collection. Its arrows lead to the next one that the player has.
class LegionCollectionWindowStack : public HomeWindowStack, public LegionCollectionTypes {
public:
    using Slide = std::function<void(int32_t direction)>;
    LegionCollectionWindowStack(const CollectionValue& item, int32_t kind, Slide slide)
        : m_Item(item), m_Kind(kind), m_Slide(std::move(slide)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const CollectionValue m_Item;
    const int32_t m_Kind;  // of the page from which it opens
    const Slide m_Slide;
};

class LegionCollectionWindowForm : public HomeWindowForm, public LegionCollectionTypes {
public:
    LegionCollectionWindowStack::Slide m_Slide;

protected:
    LegionCollectionWindowForm(const char* window, const char* content, const CollectionValue& item);
    void Fill() override;
    void PushBtn(eUiBtnType type) override;
    virtual void PushOwn(eUiBtnType /*type*/) {}
    virtual void PushContent(eUiBtnType /*type*/) {}
    // A button with its sign; without a text it is hidden.
    void SetButton(int32_t number, int32_t text, const char* icon);
    void LoadPicture(GameUiObject& part, const char* view);
    GameUiObject& Content() const { return Part(1); }
    const CollectionValue m_Item;

private:
    const std::string m_ContentName;
};

class LegionCollectionEquipWinForm : public LegionCollectionWindowForm {
public:
    explicit LegionCollectionEquipWinForm(const CollectionValue& item);
    void ContRelease() override;

protected:
    void Fill() override;
    void PushContent(eUiBtnType type) override;

private:
    Ptr<CardItemLayout> m_Card;
};

// A picture, which can be seen as large as the screen, with what its character says.
class LegionCollectionPictureWinForm : public LegionCollectionWindowForm {
public:
    static constexpr int32_t VOICE_LOAD_ID = 3;
    explicit LegionCollectionPictureWinForm(const CollectionValue& item);
    void ContRelease() override;

protected:
    void Fill() override;
    void Cont() override;
    void PushOwn(eUiBtnType type) override;

private:
    void SetPlaying(bool playing);
    bool m_IsPlaySound = false;
};
class LegionCollectionPictureFullScreenMenuStack : public HomeWindowStack {
public:
    explicit LegionCollectionPictureFullScreenMenuStack(std::string image) : m_Image(std::move(image)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const std::string m_Image;
};

// A piece of music, to be heard here or at home.
class LegionCollectionSoundWinForm : public LegionCollectionWindowForm {
public:
    explicit LegionCollectionSoundWinForm(const CollectionValue& item);
    void ContRelease() override;

protected:
    void Fill() override;
    void PushOwn(eUiBtnType type) override;
    void PushContent(eUiBtnType type) override;

private:
    void ShowHome(bool isHome);
    void SetPlaying(bool playing);
    std::string m_BackupBgmFile;
    bool m_IsPlayBGM = false;
};
