// The heroes: all of them, one of them, what he wears and can do, his next level; and the faces and last shots of players.
#pragma once

void StartHeroes();
