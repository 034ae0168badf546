#pragma once

// The templates of the show's large effects, by which the table of effects finds them: shock waves, cut-ins and glass.
void AddGachaEffects();
