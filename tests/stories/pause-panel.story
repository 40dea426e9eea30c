seed 7
battle 0 0
run 1
click btnpause
run 0.3
expect text txtattack "Claw"
set vorlvolsfx 50
click btnsfxup
expect vorlvolsfx > 50
click btnautoattack1on
expect vorlautoattackbool[0] == 1
click btnnextoptions
expect no object btnsfxup
click btnprevoptions
click btnexitgame
expect optionsindex == 4
expect no object btnresume
click btnexitcancel
click btnresume
until object fxclaw 0.7   # by itself

key Escape
run 0.3
set petgoten 1
click btnexitmainmenu
click btnexitokay
until scene "main menu" 5
expect petgoten == -1

# An obelisk is sent by single clicks, so only the beams have a switch.
battle 0 8
run 1
click btnpause
expect object btnautoattack1on
expect no object btnautoattack2on
expect faults = 0
