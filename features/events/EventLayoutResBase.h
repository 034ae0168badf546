#pragma once
#include "ui/home/PartsRes.h"

class EventUiSpine;
class UiDLTexture;
struct UserQuestOpList;

// The layouts of an event's screen: its own parts as rows of a table, the event's picture behind them with what drifts
// over it, and its characters, who are loaded and put into their places.
class EventLayoutResBase : public PartsRes {
public:
    ~EventLayoutResBase() override;
    void Setup(const UserQuestOpList& event);                     // before the layouts are made
    void SetupSpine(int32_t mCharaId, const std::string& place);  // none for a character that does not exist
    void ContLoad() override;
    void ContInit() override;
    bool IsResReady() override;
    void Destroy() override;
    void SetDispActive(bool active) const;  // all of it but the picture behind

    // A picture from the server into an image of a part; one that cannot be had leaves the part's own.
    void ShowPicture(size_t part, const std::string& file, const std::string& view, const std::string& parent = {});
    // The same on the face of a button, and on its light.
    void ShowOnButton(size_t part, const std::string& file, const std::string& button);

protected:
    explicit EventLayoutResBase(std::span<const PartRow> rows);

private:
    std::string m_Picture, m_Effect;
    Ptr<GameUiObject> m_UiBgObj;
    Ptr<UiDLTexture> m_bgTexture;
    std::vector<Ptr<EventUiSpine>> m_Spines;
};
