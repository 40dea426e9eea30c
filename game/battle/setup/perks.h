#pragma once

// What the vorl being played has earned, as numbers. What it does not own counts 0.
namespace battle::perks {

bool ownsMutation(int mutation);
float mutation(int mutation);   // its first value at its level
float mutation2(int mutation);  // its second
int decoration(int decoration);
int skinWorn();
float skin(int skin);  // its effect while it is worn

}  // namespace battle::perks
