#include "presentation/CardLook.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Camera.h"
#include "engine/skeleton/SkelPose.h"
#include "presentation/CharactorDrawBase.h"

namespace {
using Look = CardSpineSetting;
constexpr float RADIANS = 0.017453289f;  // as the looks were made with

// Part k of a material's vectors belongs to channel k.
constexpr float Vec4::*PARTS[] = {&Vec4::x, &Vec4::y, &Vec4::z, &Vec4::w};
constexpr int32_t CHANNELS = 4, TEXTURE_CHANNEL = 4, MOVES = 3;

struct Channel {
    std::string timeType, subEnable, subType, moves[MOVES], trans, transTurn;
    explicit Channel(const std::string& name)
        : timeType("_" + name + "TimeType"),
          subEnable("_" + name + "TimeSubEnable"),
          subType("_" + name + "TimeSubType"),
          moves{"_" + name + "UVTrans0", "_" + name + "UVRot0", "_" + name + "UVPol0"},
          trans("_" + name + "UVTrans1"),
          transTurn("_" + name + "UVTrans_RotScl") {}
};
const Channel& ChannelAt(int32_t index) {
    static const Channel channels[] = {Channel("Distortion"), Channel("Blend0"), Channel("Blend10"), Channel("Blend11"),
                                       Channel("Texture")};
    return channels[index];
}
struct Colours {
    const char *kind, *first, *second, *result;
};
constexpr Colours COLOURS[] = {
    {"_DistortionColTimeType", "_Distortion0Col", "_Distortion1Col", "_DistortionCol"},
    {"_Blend0ColTimeType", "_Blend00Col", "_Blend01Col", "_Blend0Col"},
    {"_Blend1ColTimeType", "_Blend10Col", "_Blend11Col", "_Blend1Col"},
    {"_TextureColTimeType", "_Texture0Col", "_Texture1Col", "_TextureCol"},
};

float Rare(float x) { return (std::max(std::sin(x) * std::cos(4 * x) * std::sin(0.7f * x), 0.5f) - 0.5f) * 2; }
float OneShot(float x, float limit) { return x < 0 ? 0 : std::min(x, limit); }
float Fraction(float x) { return x - std::floor(x); }
}  // namespace

float CardLook::GetTime(int32_t type, float motion_time, float time_scale, float time_limit) const {
    using Kind = Look::CARD_TIME_TYPE;
    float x = shader_time * time_scale, noise = std::sin(x) * std::cos(4 * x);
    switch (type) {
        case Kind::TIME:
            return x;
        case Kind::TIME_SIN:
            return std::sin(x);
        case Kind::MOTION_TIME:
            return motion_time * time_scale;
        case Kind::NOISE:
            return noise;
        case Kind::TIME_NOISE:
            return x + noise;
        case Kind::RARE:
            return Rare(x);
        case Kind::ONE_SHOT:
            return OneShot(x, time_limit);
        default:
            return shader_time;
    }
}
Vec4 CardLook::GetBlendColor(int32_t col_time_type, float motion_time, float col_time_scale, float col_time_limit,
                             const Vec4& c0, const Vec4& c1) const {
    using Kind = Look::CARD_COL_TIME_TYPE;
    float x = shader_time * col_time_scale, k = shader_time;
    if (col_time_type == Kind::TIME_SIN) k = std::cos(x) * 0.5f + 0.5f;
    if (col_time_type == Kind::MOTION_TIME_SIN) k = std::cos(motion_time * col_time_scale) * 0.5f + 0.5f;
    if (col_time_type == Kind::NOISE) k = std::cos(x) * std::cos(4 * x) * 0.5f + 0.5f;
    if (col_time_type == Kind::RARE) k = Rare(x);
    if (col_time_type == Kind::ONE_SHOT) k = OneShot(x, col_time_limit);
    auto mix = [k](float a, float b) { return a * k + b * (1 - k); };
    return {mix(c0.x, c1.x), mix(c0.y, c1.y), mix(c0.z, c1.z), mix(c0.w, c1.w)};
}

// The main times, after writing both kinds.
Vec4 CardLook::Times(Material& mat, float motion) const {
    Vec4 scale = mat.GetVector("_TimeScale"), limit = mat.GetVector("_TimeLimit");
    Vec4 subScale = mat.GetVector("_TimeScaleSub"), subLimit = mat.GetVector("_TimeLimitSub"), main, sub;
    for (int32_t i = 0; i < CHANNELS; ++i) {
        auto part = PARTS[i];
        auto& channel = ChannelAt(i);
        main.*part = GetTime(mat.GetInt(channel.timeType), motion, scale.*part, limit.*part);
        sub.*part = mat.GetInt(channel.subEnable)
                        ? GetTime(mat.GetInt(channel.subType), motion, subScale.*part, subLimit.*part)
                        : main.*part;
    }
    mat.SetVector("_TimeParam", main);
    mat.SetVector("_TimeParamSub", sub);
    return main;
}
void CardLook::Colour(Material& mat, int32_t channel, float motion) const {
    auto& names = COLOURS[channel];
    auto part = PARTS[channel];
    mat.SetVector(names.result, GetBlendColor(mat.GetInt(names.kind), motion, mat.GetVector("_ColTimeScale").*part,
                                              mat.GetVector("_ColTimeLimit").*part, mat.GetVector(names.first),
                                              mat.GetVector(names.second)));
}

void CardLook::UpdateCard(Material& mat, float motion, const Vec4& bias) const {
    Vec4 times = Times(mat, motion);
    auto& texture = ChannelAt(TEXTURE_CHANNEL);
    float main =
        GetTime(mat.GetInt(texture.timeType), motion, mat.GetFloat("_TimeScaleTex"), mat.GetFloat("_TimeLimitTex"));
    float sub = mat.GetInt(texture.subEnable)
                    ? GetTime(mat.GetInt(texture.subType), motion, mat.GetFloat("_TimeScaleTexSub"),
                              mat.GetFloat("_TimeLimitTexSub"))
                    : main;
    for (int32_t i = mat.GetInt("_DistortionUseBlend") ? 0 : 1; i < CHANNELS; ++i) Colour(mat, i, motion);
    float factor = set_mask_param(mat, "_MaskTransform", Look::FORM_TYPE::CARD, bias);
    mat.SetVector("_MaskTransformCmn_TexTime", {factor, main, sub, mat.GetVector("_MaskTransformCmn_TexTime").w});
    for (int32_t i = 0; i <= TEXTURE_CHANNEL; ++i) {
        auto& channel = ChannelAt(i);
        for (int32_t move = 0; move < MOVES; ++move)
            set_move_param(mat, channel.moves[move], Look::MAT_TYPE::CARD, i * MOVES + move + 1, bias);
        set_trans_param(mat, channel.trans, channel.transTurn, i < CHANNELS ? times.*PARTS[i] : main);
    }
    constexpr const char* KEYWORDS[] = {"TEXTURE_OFF", "TEXTURE_TRANS", "TEXTURE_ROT", "TEXTURE_POL"};
    int32_t type = mat.GetInt("_TextureType");
    for (int32_t i = 0; i < 4; ++i)
        if (i == type)
            mat.EnableKeyword(KEYWORDS[i]);
        else
            mat.DisableKeyword(KEYWORDS[i]);
    mat.DisableKeyword("MASK_ON");
}

void CardLook::UpdateBg(Material& mat, float motion, const Vec4& bias) const {
    Vec4 times = Times(mat, motion);
    Colour(mat, 1, motion);
    Colour(mat, 2, motion);
    using Form = Look::FORM_TYPE;
    mat.SetVector("_MaskCmn", {set_mask_param(mat, "_DistortionMask", Form::DISTORTION, bias),
                               set_mask_param(mat, "_Blend0Mask", Form::BLEND0, bias),
                               set_mask_param(mat, "_Blend1Mask", Form::BLEND1, bias), 0});
    for (int32_t i = 0; i < CHANNELS; ++i) {
        auto& channel = ChannelAt(i);
        for (int32_t move = 0; move < MOVES; ++move)
            set_move_param(mat, channel.moves[move], Look::MAT_TYPE::BG, i * MOVES + move + 1, bias);
        set_trans_param(mat, channel.trans, channel.transTurn, times.*PARTS[i]);
    }
    mat.DisableKeyword("MASK_ON");
    Glitter(mat);
}

void CardLook::Glitter(Material& mat) const {
    const bool given = m_CardSetting && m_CardSetting->card_kira_param;
    const CardKiraParam kira = given ? *m_CardSetting->card_kira_param : CardKiraParam();
    if (given) {
        mat.SetVector("_PhaseU", kira.PhaseU);
        mat.SetVector("_PhaseV", kira.PhaseV);
        if (!kira.KiraTex.empty()) mat.SetTexture("_KiraTex", FindTexture(kira.KiraTex));
    }
    const CardKiraParam usual;
    float loop = kira.TimeLoop != 0 ? kira.TimeLoop : usual.TimeLoop;
    float angleLoop = kira.PCTimeLoop != 0 ? kira.PCTimeLoop : usual.PCTimeLoop;
    float taper = kira.PCTaperTime != 0 ? kira.PCTaperTime : usual.PCTaperTime;
    const Vec2 now = GlitterAt({(shader_time - loop * std::floor(shader_time / loop)) / loop / taper,
                                shader_time - angleLoop * std::floor(shader_time / angleLoop)});
    const float time = now.x * 3 - 1, angle = now.y * 3 - 1;
    mat.SetVector("_Slope",
                  {time, angle, Fraction(kira.TableOffsetRatio.x * time), Fraction(kira.TableOffsetRatio.y * angle)});
}

void CardLook::set_trans_param(Material& mat, const std::string& trans1, const std::string& trans_rotscl,
                               float time_main) {
    Vec4 v = mat.GetVector(trans1), turn = mat.GetVector(trans_rotscl);
    float a = (turn.x + turn.y * time_main) * RADIANS;
    mat.SetVector(trans1, {v.x, v.y, turn.z * std::cos(a), turn.z * std::sin(a)});
}

// --- Points of the skeleton, in the card's own place of the texture

Vec3 CardLook::ConvPos(Vec3 scrpos, const Vec4& bias) {
    return {(scrpos.x - bias.x) * bias.z, (scrpos.y - bias.y) * bias.w, scrpos.z};
}
Vec3 CardLook::SlotPoint(const Matrix44& node, CardSpineSetting::Point at, const Vec4& bias) const {
    return ConvPos(Eye()->WorldToViewport(Skeleton()->Owner()->World().Point(node.Point({at.x, at.y}))), bias);
}
namespace {
Matrix44 PlaceOf(const SkelBone& bone) {
    return Matrix44::TRS({bone.worldX, bone.worldY}, Quat::RotZ(bone.worldRot), {bone.worldSx, bone.worldSy, 1});
}
}  // namespace

float CardLook::set_mask_param(Material& mat, const std::string& pos_name, int32_t form_type, const Vec4& bias) const {
    auto write = [&](const Vec4& pos, const Vec4& vec0, const Vec4& vec1) {
        mat.SetVector(pos_name + "Pos", pos);
        mat.SetVector(pos_name + "Vec0", vec0);
        mat.SetVector(pos_name + "Vec1", vec1);
    };
    if (auto* skeleton = Eye() && m_CardSetting ? Skeleton() : nullptr) {
        for (auto& mask : m_CardSetting->mask_setting) {
            if (mask.form_type != form_type) continue;
            auto *centre = skeleton->GetNode(mask.center.node_name), *first = skeleton->GetNode(mask.pos0.node_name),
                 *second = skeleton->GetNode(mask.pos1.node_name);
            if (!centre || !first || !second) continue;
            auto point = [&](const SkelBone& bone, const CardSpineSetting::SpineNodeUV& at) {
                return SlotPoint(PlaceOf(bone), at.node_pos, bias);
            };
            Vec3 c = point(*centre, mask.center), a = point(*first, mask.pos0) - c, b = point(*second, mask.pos1) - c;
            MaskUsed(mask, c, c + a, c + b);
            auto uv = mask.center.mask_uv, uv0 = mask.pos0.mask_uv, uv1 = mask.pos1.mask_uv;
            write({c.x, c.y, uv.x, 1 - uv.y}, {a.x, a.y, uv0.x - uv.x, uv.y - uv0.y},
                  {b.x, b.y, uv1.x - uv.x, uv.y - uv1.y});
            float area = a.x * b.y - a.y * b.x;
            return std::abs(area) < 0.0001f ? 1 : 1 / area;
        }
    }
    write({0, 0, 0, 0}, {1, 0, 1, 0}, {0, 1, 0, 1});
    return 1;
}

void CardLook::set_move_param(Material& mat, const std::string& pos_name, int32_t mat_type, int32_t move_type,
                              const Vec4& bias) const {
    auto* skeleton = Eye() && m_CardSetting ? Skeleton() : nullptr;
    if (!skeleton) return;
    Vec4 before = mat.GetVector(pos_name);
    for (auto& move : m_CardSetting->move_setting) {
        if (move.mat_type != mat_type || move.move_type != move_type) continue;
        auto write = [&](const Matrix44& node) {
            Vec3 q = SlotPoint(node, move.pos.node_pos, bias);
            mat.SetVector(pos_name, {q.x, q.y, before.z, before.w});
            MoveUsed(move, q);
        };
        if (move.pos.use_slot) {
            if (auto* slot = skeleton->GetSlot(move.pos.node_name))
                write(Matrix44::TRS(SpineParentBase::GetSlotPos(Pose(), slot), {}, {1, 1, 1}));
        } else if (auto* bone = skeleton->GetNode(move.pos.node_name)) {
            return write(PlaceOf(*bone));
        }
    }
}
