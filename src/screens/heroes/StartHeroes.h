// The heroes: the roster, a single hero, costumes, abilities and levels; and the pictures and finishing shots of players.
#pragma once

void StartHeroes();
