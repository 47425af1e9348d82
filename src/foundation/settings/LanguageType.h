// The languages of the game. These names are used in saved settings and in the names of the text tables.
#pragma once
#include "core/Fields.h"

ENUM(LanguageType, none, EN, TH, KR, CN)
