#pragma once
#include "data/master/ParamItem.h"

class CanvasText;
class RawImageEx;
class TexUVListManager;

// What the home scene's screens share: rewards by their kind, numbers made of pictures, and a few texts.
class HomeUtil {
public:
    // A row of digits, the ones first; a place that the layout lacks is none.
    using Digits = std::vector<Ref<RawImageEx>>;

    static bool IsErrorPage();  // there, or on the way to it

    static void GetRewardTexture(eRewardKind kind, int32_t id, RawImageEx* image);
    static int64_t GetRewardNumNow(eRewardKind kind, int32_t id);  // how many of it the player has
    static std::optional<std::string> GetRewardHaveNumText(eRewardKind kind, int32_t id);
    static void SetItemText(eRewardKind kind, int32_t value, int32_t count, std::string& name, std::string& num);
    static void SetItemTexture(eRewardKind kind, int32_t value, int32_t& textureId);

    // The slice's name has the digit's place: "img_txt_c_parts_num_b_{0:00}". Left-aligned, a number fills the row from
    // its other end.
    static void SetNumberImage(const Digits& images, int64_t value, const std::string& slice_name,
                               TexUVListManager* uvList, bool left_aligne);
    // A row for one digit and a row for two; more show nothing.
    static void SetNumberImage(const Digits& single_image, const Digits& double_image, int64_t value,
                               const std::string& slice_name, TexUVListManager* uvList, bool left_aligne);

    static int32_t GetTextLineNum(CanvasText* text);
    static int32_t GetTextTargetLineIndex(CanvasText* text, int32_t target_line);  // of that line's last character

    static const char* GetTranScene(int32_t tranType);  // what a button that leads there says, or none
    static void SetUpperLowerText(std::string& text, int32_t new_num, int32_t base_num);
    static bool IsEffectiveTime(std::string_view time) { return !time.starts_with("1000"); }  // not the year of "unset"
    static void SetStringCorpsTotalPower(int32_t power, std::string& text);  // in front of it, with separators
};
