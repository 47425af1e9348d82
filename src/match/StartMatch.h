// Makes the rules of matches known to the tables and to one another. Called once, before the tables are read.
#pragma once

void StartMatch();
