// Registers the rules of everything that happens to the island by itself. StartMatch calls this before the tables are read.
#pragma once

void StartActivities();
