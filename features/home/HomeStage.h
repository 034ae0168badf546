#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Canvas;
class Material;

// What stands on the objects of the home town's scene "HomeStage" and carries the values that its author sets.

// Where the cameras stand and where the icons hang.
class UiPositionList : public Component {
public:
    struct sQuestIcon {
        Vec3 m_Position;
        int32_t m_QuestId = 0;
    };
    struct sCameraData {
        Vec3 m_CameraPosition, m_CameraRotation;  // degrees
        float m_FieldOfView = 0;
    };
    struct sCameraAngleLimit {
        float UP = 0, DOWN = 0, LEFT = 0, RIGHT = 0;  // degrees
    };
    // Heights of the flights' curves, seconds, and the fractions of a flight at which the next screen and the story
    // begin.
    struct sTransitCameraOption {
        float CAMERA_HIGH = 0, CAMERA_UNDER = 0, CAMERA_MOVE_TIME = 0, CAMERA_MOVE_QUICKLY = 0, FADE_START_TIME = 0,
              EVENTSCRIPT_START_TIME = 0;
    };

    Vec3 m_TownCenterPoint, m_ShopIconPosition, m_ArenaIconPosition, m_SalonIconPosition, m_ExtQuestPosition,
        m_BattingCagePosition;
    std::vector<sQuestIcon> m_QuestIconPosition;
    std::vector<sCameraData> m_QuestCameraPosition, m_CameraDataList, m_TownCameraPosition;
    std::vector<Vec3> m_AreaPosition, m_TenantPosition;
    Vec3 m_EventIconPosition, m_WeeklyQuestPosition, m_DispatchIconPosition;
    sCameraAngleLimit m_CameraAngleLimit;
    sTransitCameraOption m_TransitCamera;
    Vec3 m_HighLevelQuestPosition, m_ShirnePosition, m_PvpTopPosition;

    Vec3 GetCenterPoint() const { return m_TownCenterPoint; }
    Vec3 GetShopIconPosition() const { return m_ShopIconPosition; }
    Vec3 GetArenaIconPosition() const { return m_ArenaIconPosition; }
    Vec3 GetSalonIconPosition() const { return m_SalonIconPosition; }
    Vec3 GetExtQuestIconPosition() const { return m_ExtQuestPosition; }
    Vec3 GetBattingCageIconPosition() const { return m_BattingCagePosition; }
    Vec3 GetEventIconPosition() const { return m_EventIconPosition; }
    Vec3 GetWeeklyPosition() const { return m_WeeklyQuestPosition; }
    Vec3 GetDispatchIconPosition() const { return m_DispatchIconPosition; }
    Vec3 GetHighLevelQuestPosition() const { return m_HighLevelQuestPosition; }
    Vec3 GetPvpTopPosition() const { return m_PvpTopPosition; }
    Vec3 GetShirnePosition() const { return m_ShirnePosition; }
    const sCameraData& GetQuestCameraPosition(int32_t index) const { return m_QuestCameraPosition.at(size_t(index)); }
    const sCameraData& GetCameraData(int32_t index) const { return m_CameraDataList.at(size_t(index)); }
    const sCameraData& GetTownCameraPosition(int32_t index) const { return m_TownCameraPosition.at(size_t(index)); }
    Vec3 GetAreaPosition(int32_t index) const { return m_AreaPosition.at(size_t(index)); }
    Vec3 GetTenantPosition(int32_t index) const { return m_TenantPosition.at(size_t(index)); }
    sQuestIcon GetQuestIconPosition(int32_t id) const;  // all zero without one of that quest
    const sCameraAngleLimit& GetCameraAngleLimit() const { return m_CameraAngleLimit; }
    const sTransitCameraOption& GetTransitCamera() const { return m_TransitCamera; }
};

// Lets the clouds drift: moves the texture on its object, in parts of it a second.
class HomeSkyScroll : public Component {
public:
    float scrollSpeedU = 0.1f, scrollSpeedV = 0;
    void Start() override;
    void Update() override;

private:
    std::shared_ptr<Material> m_Sky;
};

class HomeCanvasManager : public Component {
public:
    ENUM(Layer, TOP, UI, BOTTOM);
    Ref<Canvas> m_CanvasTop, m_CanvasUI, m_CanvasBottom;
    SceneObject* GetCanvas(int32_t layer) const;  // none for another value
};

// Makes the scene's objects from the shipped file "resources/HomeStage.town".
void BuildHomeStage();
