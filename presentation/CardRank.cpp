/*
 * Turns a character's rarity, type, attack type, special kind and awakening into the images and
 * slices of a card. The constructor copies these values out of the master data, so Draw works from
 * the copy alone. Draw clears the class images, picks one, and then sets the other parts by names
 * built from numbers. The event mark stands apart from this: it is a layout nested into the card
 * and switched on or off separately.
 */
#include "presentation/CardRank.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "engine/base/Number.h"
#include "ui/GameUiObject.h"

void ShowImage(GameUiObject& card, const std::string& name, bool shown) { card.SetLayerDisp(name, shown, false); }

const ParamChara* CharaOfCard(int32_t id) { return id > 0 ? GameParam::GetCharaFromDataId(id) : nullptr; }

CardRank::CardRank(const ParamChara& chara, int32_t awakening)
    : rarity(chara.GetParam(ParamChara::RARITY)),
      type(chara.GetParam(ParamChara::TYPE)),
      atkType(chara.GetParam(ParamChara::ATK_TYPE)),
      special(chara.GetParam(ParamChara::SPECIAL_CARD)),
      stars(awakening) {}

void CardRank::HideClass(GameUiObject& card) {
    ShowImages(card,
               {"img_c_parts_rare_class", "img_c_parts_rare_class_bc", "img_c_parts_rare_class_sc",
                "img_c_parts_rare_class_vez", "img_c_parts_rare_class_ur"},
               false);
}

void CardRank::Draw(GameUiObject& card, eSize size) const {
    auto show = [&](const std::string& image, const std::string& slice) {
        ShowImage(card, image, true);
        card.SetTextureSlice(image, slice);
    };
    // A card object may be drawn again for another character, and a class image left from before
    // would stay beside the new one.
    HideClass(card);
    // Rarity is asked before the special kind, so a UR card marked BC shows "ur". Plain rarities
    // share one image and differ by slice, counted from 1: rarity 0 takes slice 001, rarity 3
    // takes 004.
    if (rarity == eRarity::VEZ || rarity == eRarity::UR || special == eSpecial::BC || special == eSpecial::SC)
        ShowImage(card,
                  std::string("img_c_parts_rare_class_") + (rarity == eRarity::VEZ    ? "vez"
                                                            : rarity == eRarity::UR   ? "ur"
                                                            : special == eSpecial::BC ? "bc"
                                                                                      : "sc"),
                  true);
    else
        show("img_c_parts_rare_class", "img_c_parts_rare_class_" + ToTextPadded(rarity + 1, 3));
    show("img_c_parts_ico_att", "img_c_parts_ico_style_l_" + ToTextPadded(type, 2));
    std::string frame = size == eSize::LARGE ? "img_res_card_fr_l" : "img_res_card_fr_i";
    // SC has no number here and falls through to its type: an SC card of type 2 gets frame 02,
    // while a UR card gets 08 whatever its type.
    int32_t look = rarity == eRarity::VEZ ? 7 : rarity == eRarity::UR ? 8 : special == eSpecial::BC ? 6 : type;
    show(frame, frame + "_" + ToTextPadded(look, 2));
    show("img_res_card_star_l", "img_res_card_star_r_" + ToTextPadded(stars, 2));
    std::string attack = "img_c_parts_ico_type_" + ToTextPadded(atkType + 1, 2);
    if (size == eSize::LARGE)
        show("img_c_parts_ico_type", attack);
    else
        show("img_c_parts_ico_type_s", attack + "_s");
}

void CardBoostMark::Nest(GameUiObject& card, GameUiObject& mark) {
    card.SetAddLayout("c_parts_boost_s", &mark);
    for (auto* part : {"img_c_parts_boost_s", "img_c_parts_boost_s_ef"})
        mark.SetTextureSlice("layer", "img_c_parts_boost_s_03", part);
}
void CardBoostMark::Play(GameUiObject& mark, bool isEvent) {
    mark.SetActive(isEvent);
    mark.SetSibilingLayerAnime("sub_c_parts_boost_s_img_c_parts_boost_s", isEvent ? "s_00" : "e_00", "e_00", isEvent);
}
