#pragma once

// The page of an outside company that gives stones to who looks at its offers. Its address tells who the player is, so
// only a safe one is opened; without one the player hears that there are no offers now.
struct OfferWall {
    static void Open();
};
