// Where materials become something better.
#pragma once

void StartExchange();
