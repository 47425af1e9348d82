// What a critter can be doing: the states of the chart "avatar", and the clips of the same names. Actions name the one they need.
#pragma once
#include "core/Fields.h"

ENUM(AnimState, none = -1, idle_main = 0, idle_0 = 10, idle_1, idle_2, knife = 20, rocket, toss, baseball, hidden, taunt = 30,
     ability_0 = 40, ability_1, ability_2, ability_3, ability_4, ability_5, jump = 50, fly, hit, dead, hello, capture, dig)
