#include <gtest/gtest.h>
#include "tests/support/yard.h"
#include "game/battle/setup/pools.h"
#include <set>
namespace { using battle::battle;
TEST(DISABLED_Look, T){ tests::SmallBattle b(3,6); std::set<std::string> seen;
 for(int f=0;f<20000&&battle;f++){ tests::trample(b); if(!battle) break;
  for(auto&o:battle->pools.buildinglist) if(o){auto&s=o->get<battle::buildingscript>(); seen.insert(s.tipe+numText(s.sizebangunan)+":"+s.carbeha);}
  if(f%30==0) for(auto n:{"btnnextstory"}) if(b.canClick(n)){b.click(n);break;} }
 for(auto&s:seen) printf("%s ",s.c_str()); printf("\nfaults %d scene %s\n",World::faults(),Scenes::current().c_str()); }
}
