# Progress and settings outlast the program, and the pet gets hungry meanwhile.
seed 7
services off
clock 2026-03-07 09:05
run 20
expect scene "main menu"
expect vorlowned[0] == 1
expect vorlowned[1] == 0
expect vorlmutationlvl[1][10] == 0
expect vorlmutationlvl[1][9] == -1
set vorlpts[3] 10.5
set vorlvolsfx 33.2
save
clock 2026-03-07 09:30
restart
run 20
expect vorlpts[3] == 11
expect vorlvolsfx == 34
expect vorlhungrylevel[0] == 55
expect vorlhappinesslevel[0] == 20
expect faults = 0
