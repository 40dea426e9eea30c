# Nobody attacks; the vorl walks up to the first houses and is shot at.
seed 7
battle 0 0
expect vorlhp = 1100
run 60
expect vorlhp < 1100
expect faults = 0
