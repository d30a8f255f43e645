// The player's network as the servers number it: 1 Wi-Fi, 2 China Unicom, 3 China Mobile, 4 and 5 China
// Telecom, 0 unknown. It picks the group of servers to connect to.
#pragma once

int GetNetWorkType();

// What the community server takes the operator for: 1 or 2, or 0 when it doesn't know. It decides where the
// device's own answer is neither Unicom nor Mobile.
void SetNetworkTypeISP(int hint);
