#pragma once
#include "engine/base/Base.h"
#include "engine/base/DateTime.h"
#include "engine/base/Math.h"
#include "engine/scene/SceneObject.h"

class ParamAbility;
struct BannerList;

// The toolbox that the feature screens share.
class UtilGame {
public:
    // --- Counters and ranges
    static void AddCount(int32_t& num, int32_t add = 1);                   // stays at the largest int32
    static float GetPerRange(float num, float min, float max, bool type);  // type: limited to 0..1
    // Whole numbers throughout give a whole number, cut toward 0.
    template <class A, class B, class C, class D, class E>
    static auto GetPerConv(A num, B min, C max, D r_min, E r_max, bool type) {
        float part = GetPerRange(static_cast<float>(num), static_cast<float>(min), static_cast<float>(max), type);
        if constexpr ((std::is_integral_v<A> && std::is_integral_v<B> && std::is_integral_v<C> &&
                       std::is_integral_v<D> && std::is_integral_v<E>))
            return static_cast<int32_t>(r_min) + ToInt(part * static_cast<float>(r_max - r_min));
        else
            return static_cast<float>(r_min) + part * (static_cast<float>(r_max) - static_cast<float>(r_min));
    }
    // Sorts rows of param_num values by their first; fg1: ascending. Rows with equal keys change places too, and
    // callers rely on that. list_num below 0: all rows.
    static void GetSort(std::vector<int32_t>& dt1, int32_t param_num, bool fg1, int32_t list_num = -1);

    // --- Numbers and money
    static std::string GetNumberMsgComma(int64_t number);
    static std::string GetNumberMsgCommaPlus(int64_t number, int64_t max);  // "999+" past the maximum
    static std::string GetMoneyMsgComma(int64_t money, bool icon);
    static std::string GetMoneyMsgIcon(int64_t money);
    // In units of 10^8 and 10^4. kirisute leaves out what is 0 at the end; yen adds the currency.
    static std::string GetMoneyMsg(int64_t money, bool yen, bool kirisute, bool icon = false);
    static std::string GetMoneyMsgShort(int64_t money);
    static std::string GetMoneyMsg2(int64_t money, bool yen, int32_t fontSize);

    // --- Other texts and values
    static Color GetColor(int32_t inColor);  // 0xRRGGBB
    static std::string GetStrikeLineString(int32_t inTextLenght);
    static std::optional<std::string> GetGachaChanceRestTime(DateTime in_chanceEndDt);  // none when it is over
    static int32_t GetGCD(int32_t x, int32_t y);
    static Vec2 GetAspect(float width, float height);
    static std::string GetSkillContext(int32_t contextType, int32_t lv, int32_t lv_1_value, int32_t lv_add_value,
                                       int32_t lv_1_time_value, int32_t lv_add_time_value);
    static bool IsValidEquipAbility(int32_t equip_id);

    // --- Screens
    // What a tapped banner does. transFunc runs before the home scene changes.
    static void BannerTransition(const BannerList& in_bannerList, const std::function<void()>& transFunc = {});
    static void ShowTutorialWindow(const std::vector<std::string>& imgList);
    // Notices that explain abilities.
    static void OpenEquipAbilityStatus(ParamAbility* ability, int32_t abiLv, int32_t abiMaxLv, int32_t nextLv);
    static void OpenPotentialAbilityStatus(ParamAbility* pa1, ParamAbility* pa2, ParamAbility* pa3);

    // --- Letting go: gives a screen part back (by whichever of the three names it has) and clears the reference.
    template <class P>
    static void SafeRelease(P& part) {
        if (!part) return;
        P held = std::exchange(part, nullptr);
        if constexpr (requires { held->ReleaseLayout(); })
            held->ReleaseLayout();
        else if constexpr (requires { held->SetRelease(); })
            held->SetRelease();
        else
            held->Release();
    }
    template <class A>
    static void SafeReleaseArray(A& parts) {
        for (auto& part : parts) SafeRelease(part);
        if constexpr (requires { parts.clear(); }) parts.clear();
    }
    template <class P>
    static void SafeDestroy(P& holder) {
        if (P held = std::exchange(holder, nullptr)) held->Destroy();
    }

    // --- Lists
    template <class L, class F>
    static auto FindArray(const L& in_array, F in_match) {  // none, 0 or empty without a match
        using T = typename L::value_type;
        for (auto& one : in_array)
            if (in_match(one)) return one;
        return T{};
    }
    template <class L, class F>
    static auto FindList(const L& in_list, F in_match) {
        return FindArray(in_list, in_match);
    }
    template <class L>
    static bool IsValidArray(const L& in_list) {
        return !in_list.empty();
    }
    template <class L>
    static bool IsValidList(const L& in_list) {
        return !in_list.empty();
    }
    template <class T>
    static T* SimplexAddComponent(SceneObject* in_go) {
        return in_go->GetOrAdd<T>();
    }
};
