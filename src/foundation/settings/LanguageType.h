// The languages that the game speaks. The names stand in saved choices and in the names of the text tables.
#pragma once
#include "core/Fields.h"

ENUM(LanguageType, none, EN, TH, KR, CN)
