#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class SkelPose;
struct SkelBone;
struct SkelSlot;

// Any drawn character, so that screens and battles need not know what kind of model it is. By itself it draws nothing
// and keeps what it is told.
class CharactorDrawBase : public Component {
public:
    ENUM(eAnimUseType, NONE, BTL_ATK_NORMAL, BTL_ATK_SKILL, BTL_ATK_HEAT_A, BTL_ATK_HEAT_B, BTL_ATK_HEAT_C,
         BTL_ATK_HEAT_D, BTL_ATK_HEAT_E, BTL_ATK_HEAT_F, BTL_DAMAGE, BTL_PIYO_FUKKI, BTL_FUKKI, NUM);
    ENUM(eBoneEffectType, BLOOD_STASIS_01, BLOOD_STASIS_02, BLOOD_STASIS_03, BLOOD_STASIS_NUM, PIYO_LOOP = 3, NUM);

    std::function<bool()> IsEffectDisable;  // while it answers true, animations start no effects

    virtual Vec3 Position() const { return m_Position; }
    virtual void SetPosition(Vec3 position) { m_Position = position; }
    virtual Vec3 LocalPosition() const { return m_LocalPosition; }
    virtual void SetLocalPosition(Vec3 position) { m_LocalPosition = position; }
    virtual Quat Rotation() const { return m_Rotation; }
    virtual void SetRotation(const Quat& rotation) { m_Rotation = rotation; }
    virtual Vec3 RotationXYZ() const { return m_RotationXYZ; }
    virtual void SetRotationXYZ(Vec3 degrees) { m_RotationXYZ = degrees; }
    virtual Vec3 LocalScale() const { return m_LocalScale; }
    virtual void SetLocalScale(Vec3 scale) { m_LocalScale = scale; }
    virtual void SetLayer(int32_t /*layer*/) {}
    virtual int32_t GetLayer() const { return 0; }
    virtual void SetActive(bool /*active*/) {}
    virtual void SetOrderInLayer(int32_t /*order*/) {}
    virtual bool ChkSkin(const std::string& /*skinname*/) const { return false; }
    virtual void SetSkin(const std::string& /*skinname*/) {}
    virtual std::string SkinNow() const { return {}; }
    virtual bool ChkSkinList(const std::string& /*skin_name*/) const { return false; }
    virtual void SetAnimation(const std::string& /*name*/, bool /*loop*/, const std::string& /*skinname*/,
                              eAnimUseType /*type*/ = eAnimUseType::NONE) {}
    virtual void SetNextAnimation(const std::string& /*name*/, bool /*loop*/, const std::string& /*skinname*/,
                                  eAnimUseType /*type*/ = eAnimUseType::NONE) {}
    virtual eAnimUseType GetAnimUseType() const { return eAnimUseType::NONE; }
    virtual std::string AnimNameNow() const { return {}; }
    virtual void SetAnimSpeed(float /*speed*/) {}
    virtual float GetAnimSpeed() const { return 1; }
    virtual void SetBoneAddRotReset() {}
    virtual float BoneAddRotBase() const { return m_BoneAddRotBase; }
    virtual void SetBoneAddRotBase(float degrees) { m_BoneAddRotBase = degrees; }
    virtual float BoneAddRotHead() const { return m_BoneAddRotHead; }
    virtual void SetBoneAddRotHead(float degrees) { m_BoneAddRotHead = degrees; }
    virtual void SetEffectAddBoneReq(eBoneEffectType /*eff_type1*/) {}
    virtual void Delete() {}
    virtual void Enter() {}
    virtual void SetTarget(bool /*target*/) {}
    virtual void SetColor(float /*r*/, float /*g*/, float /*b*/) {}
    virtual void SetAlpha(float /*a*/) {}
    virtual void SetImpossibleTarget(bool /*impossible*/) {}

    // Deletes the character, if there is one, and clears the variable.
    template <class T>
    static void Delete(Ref<T>& character) {
        if (auto* alive = std::exchange(character, nullptr).Get()) alive->Delete();
    }

protected:
    Vec3 m_Position, m_LocalPosition, m_RotationXYZ, m_LocalScale;
    Quat m_Rotation;
    float m_BoneAddRotBase = 0, m_BoneAddRotHead = 0;
};

class SpineParentBase : public CharactorDrawBase {
public:
    virtual SkelBone* GetNode(const std::string& /*node_name*/) const { return nullptr; }
    virtual SkelSlot* GetSlot(const std::string& /*slot_name*/) const { return nullptr; }
    // The middle of the mesh that a slot shows, in the skeleton's space; (0, 0) when it shows none.
    static Vec2 GetSlotPos(const SkelPose* pose, const SkelSlot* slot);
};
