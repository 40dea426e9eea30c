# Nobody attacks; the vorl walks up to the first houses and is shot at.
seed 7
battle 1 0
expect vorlhp = 1100
until vorlhp < 1100 60
expect faults = 0
